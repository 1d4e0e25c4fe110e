import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The body of a page: its one child is centred and never wider than is good to read.
T.Control {
    id: body

    default property alias child: body.contentItem
    property real maximumWidth: Columns.posters
    /// On the left and right; it follows the window unless it is set.
    property real sidePadding: Window.width >= 600 || !Window.window ? 32 : 16

    implicitWidth: implicitContentWidth + 2 * sidePadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    padding: 0
    horizontalPadding: Math.max(0, (width - maximumWidth) / 2) + sidePadding
}

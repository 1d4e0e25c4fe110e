import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The body of a page of rows, fields or text: one column that scrolls, and is never wider than is good to read.
///
///     AppPage { ScrollingBody { sideMargin: 16; AppTextField { width: parent.width } } }
Flickable {
    id: scroller

    default property alias content: column.data
    property alias spacing: column.spacing
    property real sideMargin: 0
    property real maximumWidth: Columns.forms

    anchors.fill: parent
    contentWidth: width
    contentHeight: column.height
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: AppScrollBar {}

    Column {
        id: column

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(scroller.width, scroller.maximumWidth) - 2 * scroller.sideMargin
        topPadding: 8
        bottomPadding: 32
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A short explanation above its parent, after the pointer has rested there:
/// AppToolTip { text: "复制房间号"; visible: button.hovered }
T.ToolTip {
    id: root

    property bool isBelow: false

    x: parent ? Math.round((parent.width - implicitWidth) / 2) : 0
    y: isBelow && parent ? parent.height + 6 : -implicitHeight - 6
    delay: 500
    margins: 6
    padding: 6
    horizontalPadding: 10
    implicitWidth: Math.min(280, implicitContentWidth + leftPadding + rightPadding)
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    // It comes and goes with the pointer. Esc is for the page below, not for the tool tip.
    closePolicy: T.Popup.NoAutoClose

    enter: Transition { NumberAnimation { property: "opacity"; from: 0; to: 1; duration: Theme.durationShort } }
    exit: Transition { NumberAnimation { property: "opacity"; to: 0; duration: Theme.durationShort } }

    background: Rectangle {
        radius: Theme.radiusSmall
        color: Theme.inverseSurface
    }
    contentItem: AppText {
        text: root.text
        font: Theme.bodySmall
        color: Theme.inverseOnSurface
        wrapMode: Text.Wrap
        elide: Text.ElideNone
    }
}

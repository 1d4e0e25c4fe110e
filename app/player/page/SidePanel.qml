import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// A panel at the right edge of the player, over a shade that closes it.
Item {
    id: root

    property bool isOpen: false
    property real shown: isOpen ? 1 : 0
    property real panelWidth: 340
    property real topInset: 0
    default property alias content: body.data

    signal dismissed()

    visible: shown > 0
    onIsOpenChanged: {
        DoubleClickGuard.swallowSecondPress()
        // Tab goes on in here; the other keys still reach the player.
        if (isOpen)
            body.forceActiveFocus()
    }
    Behavior on shown { NumberAnimation { duration: Motion.duration(220); easing.type: Easing.OutCubic } }

    MouseArea {
        anchors.fill: parent
        hoverEnabled: true
        onClicked: root.dismissed()
        onWheel: wheel => wheel.accepted = true

        Rectangle {
            anchors.fill: parent
            color: PlayerColours.shade(0.3)
            opacity: root.shown
        }
    }
    Rectangle {
        id: panel
        x: parent.width - width * root.shown
        width: Math.min(root.panelWidth, parent.width)
        height: parent.height
        color: PlayerColours.panel

        MouseArea {
            anchors.fill: parent
            hoverEnabled: true
            onWheel: wheel => wheel.accepted = true
        }
        Rectangle {
            width: 1
            height: parent.height
            color: PlayerColours.line
        }
        Item {
            id: body
            anchors { fill: parent; topMargin: root.topInset }
        }
    }
}

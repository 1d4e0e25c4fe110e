import QtQuick
import Kivora.Ui

/// The two things to do on the page of rooms, behind one round button.
Column {
    id: actions

    property bool isOpen: false

    signal joinWanted
    signal createWanted

    spacing: 12

    component Pill: FilledButton {
        anchors.right: parent?.right
        visible: opacity > 0
        opacity: actions.isOpen ? 1 : 0
        enabled: actions.isOpen
        transform: Translate {
            y: actions.isOpen ? 0 : 12

            Behavior on y { NumberAnimation { duration: Motion.duration(180); easing: Theme.curveOut } }
        }

        Behavior on opacity { NumberAnimation { duration: Motion.duration(160) } }
    }

    Keys.onEscapePressed: event => {
        event.accepted = isOpen
        isOpen = false
    }

    Pill {
        iconName: "confirmation_number"
        text: AppStrings.text("加入房间", "Join Room")
        onClicked: {
            actions.isOpen = false
            actions.joinWanted()
        }
    }
    Pill {
        iconName: "add"
        text: AppStrings.text("创建房间", "Create Room")
        onClicked: {
            actions.isOpen = false
            actions.createWanted()
        }
    }
    IconButton {
        anchors.right: parent.right
        size: 56
        kind: IconButton.Filled
        iconName: "add"
        // Its tip would lie over the buttons that it has opened.
        text: actions.isOpen ? "" : AppStrings.text("加入或创建房间", "Join or create a room")
        Accessible.name: actions.isOpen ? AppStrings.text("收起", "Close") : text
        rotation: actions.isOpen ? 45 : 0
        onClicked: actions.isOpen = !actions.isOpen

        SoftShadow { radius: 28 }

        Behavior on rotation { NumberAnimation { duration: Motion.duration(200); easing: Theme.curveInOut } }
    }
}

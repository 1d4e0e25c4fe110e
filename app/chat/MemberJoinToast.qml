import QtQuick
import Kivora.Chat
import Kivora.Ui

/// Over the picture for a moment when the room's owner has come in. It fills the picture and takes no clicks.
Item {
    id: toast

    required property RoomChat chat

    Rectangle {
        id: pill

        x: (toast.width - width) / 2
        y: Math.min(100, toast.height * 0.3)
        width: Math.min(toast.width - 32, content.implicitWidth + 32)
        height: 40
        radius: 20
        color: Qt.alpha("black", 0.7)
        opacity: 0
        scale: 0.8
        visible: opacity > 0
        Accessible.role: Accessible.AlertMessage
        Accessible.name: label.text

        states: State {
            when: toast.chat.hasOwnerJoined

            PropertyChanges {
                target: pill
                opacity: 1
                scale: 1
            }
        }
        transitions: Transition {
            NumberAnimation { property: "opacity"; duration: Motion.duration(800); easing.type: Easing.OutCubic }
            NumberAnimation { property: "scale"; duration: Motion.duration(800); easing: Theme.curveOvershoot }
        }

        Row {
            id: content

            anchors.centerIn: parent
            spacing: 8

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: "star"
                size: 18
                color: "#ffca28"
            }
            AppText {
                id: label

                anchors.verticalCenter: parent.verticalCenter
                width: Math.min(implicitWidth, toast.width - 90)
                text: (toast.chat.ownerName || "房主") + " 加入房间"
                font.pixelSize: 14
                font.weight: Font.Medium
                color: "white"
            }
        }
    }
}

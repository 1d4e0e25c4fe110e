import QtQuick
import Kivora.RoomMaking
import Kivora.Ui

/// The code of a new room, to be sent to friends. Closes with true when the person wants to go in.
AppDialog {
    id: view

    required property string roomCode
    required property string message
    property bool isClassic: false
    property bool hasMoreActions: false

    onAccepted: route.close(true)
    leading: TextButton {
        visible: view.hasMoreActions
        text: AppStrings.text("关闭", "Close")
        onClicked: view.route.close()
    }
    actions: [
        TextButton {
            text: "复制邀请消息"
            onClicked: dialog.copyInvite()
        },
        FilledButton {
            text: AppStrings.text("进入房间", "Enter Room")
            focus: true
            onClicked: view.accepted()
        }
    ]

    RoomCreatedDialog {
        id: dialog

        roomCode: view.roomCode
        isClassic: view.isClassic
    }
    AppText {
        width: parent.width
        text: view.message
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
    Rectangle {
        width: parent.width
        height: 72
        radius: Theme.radiusLarge
        color: Theme.secondaryContainer

        SelectableText {
            anchors.centerIn: parent
            text: view.roomCode
            color: Theme.onSecondaryContainer
            font.pixelSize: 32
            font.weight: Font.Bold
            font.letterSpacing: 6
        }
        IconButton {
            anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            visible: view.hasMoreActions
            iconName: "content_copy"
            text: AppStrings.text("复制房间码", "Copy room code")
            contentColor: Theme.onSecondaryContainer
            onClicked: dialog.copyCode()
        }
    }
}

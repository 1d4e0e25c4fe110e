import QtQuick
import Kivora.RoomSession
import Kivora.Ui

AppDialog {
    id: view

    required property string roomCode
    required property string roomName

    title: "举报房间"
    icon: "warning_amber"
    canAccept: !dialog.isSending
    onAccepted: dialog.submit(reason.text)
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        FilledButton {
            text: "提交"
            enabled: view.canAccept
            onClicked: view.accepted()
        }
    ]

    ReportRoomDialog {
        id: dialog

        route: view.route
        roomCode: view.roomCode
    }
    Rectangle {
        width: parent.width
        height: names.height + 24
        radius: Theme.radiusMedium
        color: Theme.surfaceContainerHighest

        Column {
            id: names

            x: 16
            y: 12
            width: parent.width - 32
            spacing: 2

            AppText {
                width: parent.width
                text: "房间号: " + view.roomCode
                font: Theme.titleSmall
            }
            AppText {
                width: parent.width
                text: "房间名称: " + view.roomName
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
    AppTextArea {
        id: reason

        width: parent.width
        focus: true
        label: "举报原因"
        placeholderText: "请描述违规内容"
    }
}

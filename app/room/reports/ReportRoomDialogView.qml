import QtQuick
import Kivora.RoomReports
import Kivora.Ui

/// Asks what is wrong with a room, and with which one unless it is known. Closes with true when the service has it.
AppDialog {
    id: view

    property string roomCode
    property string roomName
    readonly property bool isRoomKnown: roomCode !== ""

    title: "举报房间"
    icon: "warning_amber"
    canAccept: !dialog.isSending
    onAccepted: dialog.submit()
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

        roomCode: view.isRoomKnown ? view.roomCode : code.text
        reason: reason.text
        usualReason: view.isRoomKnown ? "违规房间" : ""
        onSent: view.route.close(true)
    }
    Rectangle {
        width: parent.width
        height: names.height + 24
        visible: view.isRoomKnown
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
    AppTextField {
        id: code

        width: parent.width
        visible: !view.isRoomKnown
        focus: !view.isRoomKnown
        leadingIcon: "meeting_room"
        label: "房间号"
        placeholderText: "请输入要举报的房间号"
        characters: Qt.ImhLatinOnly
    }
    AppTextArea {
        id: reason

        width: parent.width
        focus: view.isRoomKnown
        label: "举报原因"
        placeholderText: "请描述违规内容"
    }
}

import QtQuick
import Kivora.RoomSharing
import Kivora.Ui

/// Passes a room on: as a picture, a link or a message.
SheetFrame {
    id: view

    required property var room

    heightFactor: 0.92
    Accessible.name: "分享房间"

    RoomSharePanel {
        id: panel

        room: view.room
        onCloseRequested: view.route.close()
    }

    content: Column {
        width: view.width
        topPadding: 4
        bottomPadding: 24
        spacing: 20

        RoomShareCard {
            id: card

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(parent.width - 48, 320)
            panel: panel
        }
        Item {
            width: parent.width
            implicitHeight: buttons.implicitHeight

            ToastFloor {}
            Column {
                id: buttons

                width: parent.width
                spacing: 20

                FilledButton {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: card.width
                    focus: true
                    iconName: "image"
                    isBusy: panel.isBusy
                    text: panel.isBusy ? "生成中..." : "分享卡片图片"
                    onClicked: panel.shareCardImage(card)
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 8

                    TextButton {
                        iconName: "link"
                        text: "复制链接"
                        onClicked: panel.copyLink()
                    }
                    TextButton {
                        iconName: "content_copy"
                        text: "复制邀请消息"
                        onClicked: panel.copyInvite()
                    }
                }
            }
        }
    }
}

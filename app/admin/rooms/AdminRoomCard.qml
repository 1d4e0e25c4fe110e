import QtQuick
import QtQuick.Layouts
import Kivora.AdminRooms
import Kivora.Ui

/// A room and what can be done with it. A click edits it.
PressableCard {
    id: card

    required property adminRoom room

    signal messagesWanted
    signal removeWanted

    text: room.title
    accessibleName: text + "，点击编辑"

    RowLayout {
        spacing: 12

        Rectangle {
            Layout.preferredWidth: 38
            Layout.preferredHeight: 38
            radius: 10
            color: card.room.isPrivate ? Theme.tertiaryContainer : Theme.secondaryContainer

            Icon {
                anchors.centerIn: parent
                name: card.room.isPrivate ? "lock" : "meeting_room"
                size: 19
                color: card.room.isPrivate ? Theme.onTertiaryContainer : Theme.onSecondaryContainer
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.text
                wrapMode: Text.Wrap
                maximumLineCount: 2
                font.pixelSize: 15
                font.weight: Font.DemiBold
                Accessible.ignored: true
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: card.room.details
                wrapMode: Text.Wrap
                maximumLineCount: 2
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
        }
        PillBadge {
            radius: height / 2
            text: card.room.members
            color: card.room.isFull ? Theme.errorContainer : Theme.surfaceContainerHighest
            textColor: card.room.isFull ? Theme.onErrorContainer : Theme.onSurfaceVariant
        }
        MenuButton {
            text: "房间操作"
            popup: AppMenu {
                MenuOptionItem {
                    text: "编辑"
                    iconName: "edit"
                    onTriggered: card.clicked()
                }
                MenuOptionItem {
                    text: "查看消息"
                    iconName: "message"
                    onTriggered: card.messagesWanted()
                }
                MenuOptionItem {
                    text: "删除"
                    iconName: "delete"
                    isDestructive: true
                    onTriggered: card.removeWanted()
                }
            }
        }
    }
}

import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("房间", "Room")

    readonly property real cell: Math.min(width, 360)

    Sample {
        label: "GlobalAnnouncementBanner, RoomChatTabs"
        Column {
            width: root.cell

            GlobalAnnouncementBanner {
                width: parent.width
                text: AppStrings.text("今晚 20:00 服务维护十分钟，房间会自动恢复。",
                                      "Ten minutes of maintenance at 20:00; rooms come back by themselves.")
            }
            RoomChatTabs {
                width: parent.width
                height: 200
                header: AppText { padding: 16; text: AppStrings.text("房间 123456", "Room 123456") }
                chatPage: AppText { padding: 16; text: AppStrings.text("大家在聊天", "People talk here") }
                settingsPage: AppText { padding: 16; text: AppStrings.text("房间设置", "Room settings") }
            }
        }
    }
    Sample {
        label: "FloatingReactionLayer"
        Rectangle {
            width: root.cell
            height: 200
            radius: Theme.radiusLarge
            color: Theme.surfaceContainerHigh

            FloatingReactions { id: reactions }
            FloatingReactionLayer { anchors.fill: parent; reactions: reactions }
            Timer {
                property int sent: 0

                running: true
                repeat: true
                interval: 300
                triggeredOnStart: true
                onTriggered: reactions.add(["❤️", "😂", "👍", "🎉"][sent++ % 4], root.cell * (0.3 + 0.12 * (sent % 5)), 14, 2400)
            }
        }
    }
}

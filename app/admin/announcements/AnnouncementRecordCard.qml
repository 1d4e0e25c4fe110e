import QtQuick
import QtQuick.Layouts
import Kivora.AdminAnnouncements
import Kivora.Ui

/// An announcement with the ways to change and to delete it.
PressableCard {
    id: card

    required property announcementRecord announcement

    signal edited
    signal removed

    text: announcement.title || "无标题"
    accessibleName: "编辑公告 " + announcement.title
    radius: 20
    onClicked: edited()

    ColumnLayout {
        spacing: 8

        RowLayout {
            Layout.topMargin: -8
            Layout.rightMargin: -8

            AnnouncementTypeChip { type: card.announcement.type }
            Item { Layout.fillWidth: true }
            MenuButton {
                iconName: "more_horiz"
                text: "更多操作"
                contentColor: Theme.onSurfaceVariant
                popup: AppMenu {
                    MenuOptionItem {
                        text: "编辑"
                        iconName: "edit"
                        onTriggered: card.edited()
                    }
                    MenuOptionItem {
                        text: "删除"
                        iconName: "delete"
                        isDestructive: true
                        onTriggered: card.removed()
                    }
                }
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.text
            font: Theme.titleMedium
            wrapMode: Text.Wrap
            maximumLineCount: 2
            Accessible.ignored: true
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: card.announcement.content
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 3
        }
        Flow {
            Layout.fillWidth: true
            visible: card.announcement.isInHome || card.announcement.isPopup
            spacing: 6

            AdminTagChip {
                visible: card.announcement.isInHome
                iconName: "home"
                label: "首页显示"
                tone: AdminTagChip.New
            }
            AdminTagChip {
                visible: card.announcement.isPopup
                iconName: "notifications_active"
                label: "弹窗提醒"
                tone: AdminTagChip.Notice
            }
        }
        RowLayout {
            spacing: 6

            Icon {
                Layout.alignment: Qt.AlignTop
                name: "schedule"
                size: 16
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: card.announcement.times
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
        }
    }
}

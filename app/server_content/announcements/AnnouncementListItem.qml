import QtQuick
import QtQuick.Layouts
import Kivora.Announcements
import Kivora.Ui

/// The newest announcement while it is new.
PressableCard {
    id: card

    required property var announcement

    text: announcement.title
    onClicked: Announcements.openAnnouncementViewer(announcement)

    ColumnLayout {
        spacing: 8

        RowLayout {
            spacing: 8

            AnnouncementUnseenDot {}
            AnnouncementTypeBadge { text: card.announcement.typeLabel }
            AppText {
                Layout.fillWidth: true
                text: card.announcement.date
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                horizontalAlignment: Text.AlignRight
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.announcement.title
            font: Theme.titleMedium
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: card.announcement.previewText
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        RowLayout {
            spacing: 2

            AppText {
                text: "查看详情"
                color: Theme.primary
                font.weight: Font.Bold
            }
            Icon {
                name: "chevron_right"
                size: 18
                color: Theme.primary
            }
            Item { Layout.fillWidth: true }
            TextButton {
                Layout.margins: -8
                visible: Announcements.all.length > 1
                text: `全部公告 ${Announcements.all.length}`
                contentColor: Theme.onSurfaceVariant
                onClicked: Announcements.openAnnouncementDetail()
            }
        }
    }
}

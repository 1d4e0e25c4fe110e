import QtQuick
import QtQuick.Layouts
import Kivora.Announcements
import Kivora.Ui

/// One announcement in a list.
TileInk {
    id: row

    required property var announcement
    readonly property bool isUnseen: announcement.id > Announcements.seenId

    text: announcement.title
    horizontalPadding: 16
    verticalPadding: 12
    onClicked: Announcements.openAnnouncementViewer(announcement)

    RowLayout {
        spacing: 12

        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            RowLayout {
                spacing: 8

                AnnouncementUnseenDot { visible: row.isUnseen }
                AnnouncementTypeBadge { text: row.announcement.typeLabel }
                AppText {
                    Layout.fillWidth: true
                    text: row.announcement.title
                    font.weight: row.isUnseen ? Font.Bold : Font.Medium
                }
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.announcement.date
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }
        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }
}

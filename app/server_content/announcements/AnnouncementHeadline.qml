import QtQuick
import QtQuick.Layouts
import Kivora.Announcements
import Kivora.Core
import Kivora.Ui

/// One announcement with the beginning of its text; the rest opens in a sheet.
TileInk {
    id: row

    required property var announcement

    text: announcement.title
    horizontalPadding: 20
    verticalPadding: 12
    radius: Theme.radiusSmall
    onClicked: Navigator.show("AnnouncementDetailSheet", {announcement: announcement})

    ColumnLayout {
        spacing: 6

        RowLayout {
            spacing: 8

            AnnouncementTypeBadge { text: row.announcement.typeLabel }
            AppText {
                Layout.fillWidth: true
                text: row.announcement.title
                font.weight: Font.Bold
            }
            AppText {
                text: TimeLabels.formatRelativeTime(row.announcement.createdAt)
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: row.announcement.previewText
            wrapMode: Text.Wrap
            maximumLineCount: 2
            color: Theme.onSurfaceVariant
        }
    }
}

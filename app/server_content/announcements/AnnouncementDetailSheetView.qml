import QtQuick
import Kivora.Announcements
import Kivora.Ui

/// One announcement in full.
SheetFrame {
    id: sheet

    required property var announcement

    heightFactor: 0.85
    Accessible.name: announcement.title
    Component.onCompleted: Announcements.markAnnouncementSeen(announcement.id)

    head: Column {
        x: 24
        width: parent.width - 2 * x
        bottomPadding: 16
        spacing: 10

        Row {
            spacing: 10

            AnnouncementTypeBadge { text: sheet.announcement.typeLabel }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                text: TimeLabels.formatRelativeTime(sheet.announcement.createdAt)
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        AppText {
            width: parent.width
            text: sheet.announcement.title
            font.pixelSize: 20
            font.weight: Font.Bold
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }
    }

    MarkdownTextView {
        x: 24
        width: parent.width - 2 * x
        text: sheet.announcement.content
    }
    Item { width: 1; height: 24 }
}

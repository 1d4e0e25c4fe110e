import QtQuick
import Kivora.Announcements
import Kivora.Ui

/// Draws an AnnouncementSheet: what the service wants everybody to read once.
SheetFrame {
    id: sheet

    required property var announcement

    readonly property color accent: news.type === "feature" ? Theme.primary
                                  : news.type === "update" ? Theme.tertiary : Theme.secondary

    heightFactor: 0.85
    Accessible.name: news.title

    AnnouncementSheet {
        id: news
        announcement: sheet.announcement
        onDone: sheet.route.close()
    }

    head: Column {
        id: header

        x: 24
        width: parent.width - 2 * x
        topPadding: 4
        bottomPadding: 16

        Row {
            spacing: 6

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: news.iconName
                isOutlined: true
                size: 15
                color: sheet.accent
            }
            AppText {
                text: news.typeLabel
                font.pixelSize: 12
                font.weight: Font.Bold
                color: sheet.accent
            }
        }
        AppText {
            width: parent.width
            topPadding: 10
            text: news.title
            font.pixelSize: 19
            font.weight: Font.ExtraBold
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }
        AppText {
            topPadding: 4
            visible: text !== ""
            text: news.day
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
        }
    }

    MarkdownTextView {
        x: 24
        width: parent.width - 2 * x
        text: news.content
    }

    foot: Item {
        id: footer

        width: parent.width
        height: button.height + 16 + 24

        FilledButton {
            id: button
            x: 24
            y: 16
            width: parent.width - 2 * x
            height: 48
            focus: true
            font: Theme.titleMedium
            isBusy: news.isBusy
            text: "我知道了"
            onClicked: news.acknowledge()
        }
    }
}

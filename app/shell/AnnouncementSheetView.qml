import QtQuick
import QtQuick.Templates as T
import Kivora.Shell
import Kivora.Ui

/// Draws an AnnouncementSheet: what the service wants everybody to read once.
SheetFrame {
    id: sheet

    readonly property color accent: announcement.type === "feature" ? Theme.primary
                                  : announcement.type === "update" ? Theme.tertiary : Theme.secondary

    heightFactor: 0.85
    Accessible.name: announcement.title

    AnnouncementSheet {
        id: announcement
        route: sheet.route
    }

    Column {
        id: header

        x: 24
        width: parent.width - 2 * x
        topPadding: 4
        bottomPadding: 16

        Row {
            spacing: 6

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: announcement.iconName
                isOutlined: true
                size: 15
                color: sheet.accent
            }
            AppText {
                text: announcement.typeLabel
                font.pixelSize: 12
                font.weight: Font.Bold
                color: sheet.accent
            }
        }
        AppText {
            width: parent.width
            topPadding: 10
            text: announcement.title
            font.pixelSize: 19
            font.weight: Font.ExtraBold
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }
        AppText {
            topPadding: 4
            visible: text !== ""
            text: announcement.day
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
        }
    }
    Flickable {
        id: scroller

        width: parent.width
        height: Math.min(contentHeight, Math.max(80, sheet.availableHeight - header.height - footer.height))
        contentHeight: text.height + 24
        boundsBehavior: Flickable.StopAtBounds
        clip: true
        T.ScrollBar.vertical: AppScrollBar {}

        MarkdownTextView {
            id: text
            x: 24
            width: parent.width - 2 * x
            text: announcement.content
        }
    }
    Item {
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
            isBusy: announcement.isBusy
            text: AppStrings.text("我知道了", "Got it")
            onClicked: announcement.acknowledge()
        }
    }
}

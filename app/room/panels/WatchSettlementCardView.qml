import QtQuick
import Kivora.RoomPanels
import Kivora.Ui

/// What was watched together, as a card that can be kept.
AppDialog {
    id: dialog

    required property var report

    preferredWidth: 360
    actions: [
        TextButton {
            focus: true
            text: "关闭"
            onClicked: dialog.route.close()
        },
        FilledButton {
            iconName: "download"
            text: "保存到相册"
            isBusy: result.isSaving
            onClicked: result.save(card)
        }
    ]

    WatchSettlementCard {
        id: result
        report: dialog.report
    }

    Rectangle {
        id: card

        width: parent.width
        height: content.height + 48
        radius: 24
        color: Theme.primaryContainer

        Column {
            id: content

            anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; margins: 24 }
            spacing: 8

            ShapedIcon {
                size: 56
                iconName: dialog.report.withCompany ? "favorite" : "movie"
                background: Theme.primary
                foreground: Theme.onPrimary
            }
            Item { width: 1; height: 4 }
            AppText {
                width: parent.width
                text: dialog.report.withCompany ? "一起看完了" : "看完了"
                color: Theme.onPrimaryContainer
                font: Theme.labelLarge
            }
            AppText {
                width: parent.width
                text: dialog.report.videoName
                color: Theme.onPrimaryContainer
                font.pixelSize: 22
                font.weight: Font.Bold
                wrapMode: Text.Wrap
                maximumLineCount: 3
                elide: Text.ElideRight
            }
            AppText {
                width: parent.width
                text: "第 " + (dialog.report.episode + 1) + " 集 · " + result.watchedText
                color: Theme.onPrimaryContainer
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: result.countText
                color: Theme.onPrimaryContainer
                opacity: 0.8
                font: Theme.bodySmall
            }
            Row {
                spacing: 8
                topPadding: 8

                AppIcon { size: 20 }
                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: "Kivora"
                    color: Theme.onPrimaryContainer
                    font: Theme.labelLarge
                }
            }
        }
    }
}

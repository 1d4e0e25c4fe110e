import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One video that a page plays.
PressableCard {
    id: card

    required property int index
    required property var item
    readonly property int number: index + 1

    signal playRequested
    signal copyRequested

    radius: Theme.radiusMedium
    color: item.isSelected ? Qt.alpha(Theme.primary, 0.1) : Tones.card
    accessibleName: "来源 " + number + "，" + item.kind
    Accessible.checkable: true
    Accessible.checked: item.isSelected

    ColumnLayout {
        spacing: 10

        RowLayout {
            spacing: 8

            AppText {
                text: card.number
                font: Theme.titleSmall
                color: Theme.onSurfaceVariant
            }
            PillBadge {
                text: card.item.kind
                color: card.item.kind === "M3U8" ? Theme.primaryContainer
                       : card.item.kind === "MP4" ? Theme.tertiaryContainer : Theme.secondaryContainer
                textColor: card.item.kind === "M3U8" ? Theme.onPrimaryContainer
                           : card.item.kind === "MP4" ? Theme.onTertiaryContainer : Theme.onSecondaryContainer
            }
            Item { Layout.fillWidth: true }
            Icon {
                visible: card.item.isSelected
                name: "check_circle"
                size: 20
                color: Theme.primary
            }
        }
        AppText {
            Layout.fillWidth: true
            // Some hold a whole picture.
            text: card.item.address.substring(0, 500)
            font.family: "monospace"
            font.pixelSize: 13
            wrapMode: Text.WrapAnywhere
            maximumLineCount: 3
            elide: Text.ElideRight
        }
        RowLayout {
            spacing: 8

            TonalButton {
                iconName: "play_arrow"
                text: "播放"
                onClicked: card.playRequested()
            }
            TextButton {
                text: "复制"
                onClicked: card.copyRequested()
            }
        }
        Rectangle {
            parent: card
            anchors.fill: parent
            visible: card.item.isSelected
            radius: card.radius
            color: "transparent"
            border { width: 1.5; color: Theme.primary }
        }
    }
}

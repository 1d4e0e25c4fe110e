import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One video that a page plays.
PressableCard {
    id: card

    required property int number
    required property string kind
    required property string address
    required property bool isSelected

    signal playRequested
    signal copyRequested

    radius: Theme.radiusMedium
    color: isSelected ? Qt.alpha(Theme.primary, 0.1) : Tones.card
    accessibleName: "来源 " + number + "，" + kind
    Accessible.checkable: true
    Accessible.checked: isSelected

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
                text: card.kind
                color: card.kind === "M3U8" ? Theme.primaryContainer
                       : card.kind === "MP4" ? Theme.tertiaryContainer : Theme.secondaryContainer
                textColor: card.kind === "M3U8" ? Theme.onPrimaryContainer
                           : card.kind === "MP4" ? Theme.onTertiaryContainer : Theme.onSecondaryContainer
            }
            Item { Layout.fillWidth: true }
            Icon {
                visible: card.isSelected
                name: "check_circle"
                size: 20
                color: Theme.primary
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.address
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
            visible: card.isSelected
            radius: card.radius
            color: "transparent"
            border { width: 1.5; color: Theme.primary }
        }
    }
}

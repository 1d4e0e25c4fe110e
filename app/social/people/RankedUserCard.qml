import QtQuick
import QtQuick.Layouts
import Kivora.People
import Kivora.Ui

/// Somebody's place among the most active. The first three stand out, and so does the person themselves.
PressableCard {
    id: card

    required property rankedUser item
    readonly property bool isTop: item.rank <= 3

    verticalPadding: 12
    horizontalPadding: 16
    color: item.isSelf ? Qt.tint(Tones.card, Qt.alpha(Theme.primary, 0.12)) : Tones.card
    accessibleName: "第 " + item.rank + " 名，" + item.user.username + (item.isSelf ? "（我）" : "")

    RowLayout {
        spacing: 12

        Rectangle {
            implicitWidth: 32
            implicitHeight: 32
            radius: 16
            color: card.item.isSelf ? Qt.alpha(Theme.primary, card.isTop ? 0.16 : 0.1)
                 : card.isTop ? Theme.primaryContainer : Tones.chip

            AppText {
                anchors.centerIn: parent
                text: card.item.rank
                color: card.isTop || card.item.isSelf ? Theme.primary : Theme.onSurfaceVariant
                font.pixelSize: 14
                font.weight: Font.ExtraBold
            }
        }
        Avatar {
            size: 36
            name: card.item.user.username
            source: card.item.user.avatarUrl
        }
        ColumnLayout {
            spacing: 2

            PersonName {
                Layout.fillWidth: true
                name: card.item.user.username
                color: card.item.isSelf ? Theme.primary : Theme.onSurface

                PersonChip {
                    visible: text !== ""
                    text: card.item.title
                }
                PersonChip {
                    visible: card.item.user.isDeveloper
                    iconName: "code"
                    isTextShown: false
                    text: "开发者"
                }
                AppText {
                    visible: card.item.isSelf
                    text: "· 我"
                    color: Theme.primary
                    font.pixelSize: 12
                    font.weight: Font.Bold
                }
            }
            AppText {
                text: "活跃度 " + card.item.score
                color: card.item.isSelf ? Qt.alpha(Theme.primary, 0.78) : Theme.onSurfaceVariant
                font.pixelSize: 12
                font.weight: Font.Medium
            }
        }
    }
}

import QtQuick
import Kivora.Ui

/// A picture, a headline and what there is to say, all of it one button when it leads somewhere.
PressableCard {
    id: card

    required property var block
    required property bool isCompact

    signal acted(var action)

    text: block.title ?? block.body ?? ""
    radius: 16
    padding: 0
    isTappable: block.action !== undefined
    onClicked: acted(block.action)
    data: Rectangle {
        anchors.fill: parent
        z: 1
        radius: card.radius
        color: "transparent"
        border.color: Qt.alpha(Theme.outline, 0.6)
    }

    Column {
        RemoteImage {
            width: parent.width
            height: card.block.height ?? (card.isCompact ? 110 : 150)
            visible: card.block.image !== undefined
            source: card.block.image ?? ""
            errorView: Item {}
            Accessible.ignored: true
        }
        Column {
            width: parent.width
            padding: card.isCompact ? 14 : 16
            spacing: 8

            readonly property real room: width - 2 * padding

            BlockBadge {
                width: Math.min(implicitWidth, parent.room)
                visible: text !== ""
                text: card.block.badge ?? ""
                tint: Theme.primary
            }
            AppText {
                width: parent.room
                visible: text !== ""
                text: card.block.title ?? ""
                font.pixelSize: card.isCompact ? 15 : 16
                font.weight: Font.Bold
                lineHeight: 1.3
                wrapMode: Text.Wrap
            }
            AppText {
                width: parent.room
                visible: text !== ""
                text: card.block.body ?? card.block.subtitle ?? ""
                color: Theme.onSurfaceVariant
                lineHeight: 1.55
                wrapMode: Text.Wrap
            }
            BlockBullets {
                width: parent.room
                visible: bullets.length > 0
                bullets: card.block.bullets
            }
            BlockButtons {
                width: parent.room
                visible: buttons.length > 0
                buttons: card.block.buttons
                onActed: action => card.acted(action)
            }
        }
    }
}

import QtQuick
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// A film to go on with: the one that was left, or the episode after it.
PressableCard {
    id: card

    required property var item

    width: 236
    padding: 0
    radius: 16
    accessibleName: item.title + " " + item.status

    Item {
        implicitHeight: picture.height + 82

        QuarkVideoPicture {
            id: picture

            width: parent.width
            height: width * 9 / 16
            radius: 0
            stripHeight: 4
            entry: card.item.entry
            corner: ""

            QuarkCornerBadge {
                anchors { left: parent.left; top: parent.top; margins: 8 }
                text: card.item.badge
            }
        }
        Column {
            anchors { top: picture.bottom; left: parent.left; right: parent.right; margins: 12; topMargin: 8 }
            spacing: 2

            AppText {
                width: parent.width
                text: card.item.title
                font.pixelSize: 14
                font.weight: Font.Bold
            }
            AppText {
                width: parent.width
                text: card.item.status
                color: card.item.isNextEpisode ? Theme.primary : Theme.onSurface
                font.pixelSize: 12
                font.weight: Font.Bold
            }
            AppText {
                width: parent.width
                text: card.item.meta
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
        }
    }
}

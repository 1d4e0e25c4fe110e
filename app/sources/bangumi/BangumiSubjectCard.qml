import QtQuick
import Kivora.Ui

/// A title with its cover. A right click, a long press or the menu key ask for its mark.
PressableCard {
    id: tile

    /// A BangumiCard.
    required property var item

    text: item.title
    accessibleName: item.title + "，查看详情"
    Accessible.description: item.statusLine
    hasLongPress: true
    radius: Theme.radiusMedium
    padding: 4
    color: "transparent"

    Item {
        RemoteImage {
            id: cover

            readonly property Component sign: Rectangle {
                radius: Theme.radiusMedium
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "tv"
                    size: 32
                    opacity: 0.6
                }
            }

            anchors { top: parent.top; bottom: words.top; bottomMargin: 6 }
            width: parent.width
            radius: Theme.radiusMedium
            source: tile.item.cover
            fadeDuration: Motion.duration(160)
            placeholder: sign
            errorView: sign
            Accessible.ignored: true
        }
        // Dark in every theme: they lie on a picture.
        BangumiCoverBadge {
            anchors { top: cover.top; right: cover.right; margins: 6 }
            visible: tile.item.score !== ""
            color: "#ad000000"
            iconName: "star"
            text: tile.item.score
        }
        BangumiCoverBadge {
            anchors { bottom: cover.bottom; left: cover.left; margins: 6 }
            visible: tile.item.isUpcoming || tile.item.isTonight
            color: tile.item.isUpcoming ? "#9e000000" : Theme.primary
            contentColor: tile.item.isUpcoming ? "white" : Theme.onPrimary
            text: tile.item.isUpcoming ? "未开播" : "今晚"
        }
        BangumiCoverBadge {
            anchors { top: cover.top; left: cover.left; margins: 6 }
            visible: tile.item.isWatching
            color: Theme.primary
            contentColor: Theme.onPrimary
            iconName: "bookmark"
        }
        // As high with one line of title as with two, so that the covers of a row are alike.
        Item {
            id: words

            anchors.bottom: parent.bottom
            width: parent.width
            height: 56

            AppText {
                id: name

                width: parent.width
                text: tile.item.title
                font.pixelSize: 13
                font.weight: Font.Medium
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                lineHeight: 18
                lineHeightMode: Text.FixedHeight
                Accessible.ignored: true
            }
            AppText {
                anchors { top: name.bottom; topMargin: 2 }
                width: parent.width
                text: tile.item.statusLine
                font.pixelSize: 12
                color: Theme.onSurfaceVariant
                Accessible.ignored: true
            }
        }
    }
}

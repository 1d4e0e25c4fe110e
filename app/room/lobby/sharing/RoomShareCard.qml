import QtQuick
import Kivora.RoomSharing
import Kivora.Ui

/// The ticket that friends get as a picture.
Rectangle {
    id: card

    required property RoomSharePanel panel

    implicitHeight: stub.y + stub.height
    radius: 20
    color: Theme.surfaceContainerHigh

    Item {
        id: cover

        width: parent.width
        height: width * 0.72

        Loader {
            anchors.fill: parent
            active: !picture.isShown
            sourceComponent: RoomCardCover {
                title: card.panel.name
                sourceLabel: ""
                tone: "plain"
                zoom: 1.5
                radius: 20
            }
        }
        // As sharp as the picture that friends get.
        RemoteImage {
            id: picture

            width: 3 * parent.width
            height: 3 * parent.height
            scale: 1 / 3
            transformOrigin: Item.TopLeft
            radius: 60
            source: card.panel.cover
            placeholder: Item {}
            errorView: Item {}
        }
    }
    Column {
        id: texts

        anchors { top: cover.bottom; topMargin: 16; left: parent.left; right: parent.right; leftMargin: 20; rightMargin: 20 }
        spacing: 4

        AppText {
            width: parent.width
            visible: picture.isShown
            text: card.panel.name
            font: Theme.titleMedium
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        AppText {
            width: parent.width
            visible: card.panel.ownerName !== ""
            text: `${card.panel.ownerName} 邀请你一起看`
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
    }
    DashedLinePainter {
        id: tear

        anchors { top: texts.bottom; topMargin: 14 }
        x: 20
        width: parent.width - 40
        height: 9
        color: Theme.outlineVariant
    }
    Column {
        id: stub

        anchors { top: tear.bottom; left: parent.left; right: parent.right; leftMargin: 20; rightMargin: 20 }
        topPadding: 8
        bottomPadding: 20
        spacing: 2

        AppText {
            text: "房间码"
            color: Theme.onSurfaceVariant
            font: Theme.labelMedium
        }
        SelectableText {
            width: parent.width
            text: card.panel.roomCode
            color: Theme.primary
            font.pixelSize: 30
            font.weight: Font.Black
            font.letterSpacing: 5
        }
        AppText {
            width: parent.width
            text: card.panel.link
            color: Theme.onSurfaceVariant
            font.pixelSize: 11
            elide: Text.ElideMiddle
        }
    }
}

import QtQuick
import Kivora.Messaging
import Kivora.Ui

/// The room that is about to be sent.
SurfaceCard {
    id: preview

    required property ShareToFriendsSheet page

    Item {
        implicitHeight: Math.max(64, facts.height)

        RemoteImage {
            id: cover

            width: 64
            height: 64
            radius: 12
            source: preview.page.roomThumbnailUrl
            placeholder: film
            errorView: film
            Accessible.ignored: true
        }
        Component {
            id: film

            Rectangle {
                radius: 12
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    color: Theme.onSurfaceVariant
                }
            }
        }
        Column {
            id: facts

            anchors { left: cover.right; leftMargin: 14; right: parent.right; verticalCenter: parent.verticalCenter }
            spacing: 4

            AppText {
                width: parent.width
                text: preview.page.roomName
                font.pixelSize: 16
                font.weight: Font.ExtraBold
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
            AppText {
                width: parent.width
                text: preview.page.roomFacts
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            AppText {
                width: parent.width
                visible: preview.page.roomOwner !== ""
                text: "房主 " + preview.page.roomOwner
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
}

import QtQuick
import Kivora.Stickers
import Kivora.Ui

/// An album that a search has found.
PressableCard {
    id: chip

    required property stickerAlbum album

    padding: 6
    radius: Theme.radiusLarge
    accessibleName: album.name

    child: Column {
        spacing: 6

        RemoteImage {
            width: parent.width
            height: width
            source: chip.album.coverUrl
            radius: Theme.radiusMedium
            errorView: Rectangle {
                radius: Theme.radiusMedium
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "photo_library"
                    isOutlined: true
                }
            }
        }
        AppText {
            width: parent.width
            text: chip.album.name
            font: Theme.bodySmall
            wrapMode: Text.Wrap
            maximumLineCount: 2
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

import QtQuick
import Kivora.AdminStickers
import Kivora.Stickers
import Kivora.Ui

/// An entry of the service's sticker store, with the ways to change and to remove it.
Item {
    id: row

    required property stickerRecord entry

    signal edited
    signal removed

    component CornerButton: IconButton {
        size: 32
        iconSize: 18
        containerColor: Theme.surfaceContainerHigh
    }

    RemoteImage {
        id: picture

        width: parent.width
        height: parent.height - 28
        source: row.entry.url
        radius: Theme.radiusMedium
        placeholder: Rectangle {
            radius: Theme.radiusMedium
            color: Tones.chip

            LoadingSpinner {
                anchors.centerIn: parent
                size: 32
            }
        }
    }
    Row {
        anchors { right: picture.right; top: picture.top; margins: 6 }
        spacing: 4

        CornerButton {
            iconName: "edit"
            text: "编辑"
            onClicked: row.edited()
        }
        CornerButton {
            iconName: "delete"
            text: "删除"
            contentColor: Theme.error
            onClicked: row.removed()
        }
    }
    AppText {
        anchors.bottom: parent.bottom
        width: parent.width
        height: 22
        text: row.entry.name
        horizontalAlignment: Text.AlignHCenter
    }
}

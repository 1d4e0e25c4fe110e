import QtQuick
import Kivora.People
import Kivora.Player
import Kivora.Ui

/// Takes a photo and keeps it in the file. Closes with its path.
AppDialog {
    id: dialog

    required property string file

    title: "拍照"
    preferredWidth: 560
    canAccept: camera.isReady
    onAccepted: camera.take(dialog.file)
    actions: [
        TextButton {
            text: "取消"
            onClicked: dialog.route.close()
        },
        FilledButton {
            iconName: "photo_camera"
            text: "拍照"
            enabled: dialog.canAccept
            onClicked: dialog.accepted()
        }
    ]

    PhotoCamera {
        id: camera

        onTaken: file => dialog.route.close(file)
    }
    Rectangle {
        width: parent.width
        height: width * 0.75
        radius: Theme.radiusMedium
        color: "black"

        MpvVideoItem {
            anchors.fill: parent
            player: camera.picture
        }
        AppText {
            anchors { left: parent.left; right: parent.right; margins: 24; verticalCenter: parent.verticalCenter }
            text: camera.problem
            color: "white"
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

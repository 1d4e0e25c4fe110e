import QtQuick
import Kivora.People
import Kivora.Ui

/// The pictures of a profile, each with a button that changes it.
Item {
    id: header

    required property ProfileEditPage editor

    implicitHeight: 178

    component PlainPicture: Rectangle {
        radius: Theme.radiusCard
        gradient: Gradient {
            GradientStop { position: 0; color: Theme.primaryContainer }
            GradientStop { position: 1; color: Qt.tint(Theme.primaryContainer, Qt.alpha(Theme.primary, 0.4)) }
        }

        Icon {
            anchors.centerIn: parent
            name: "image"
            size: 40
            color: Qt.alpha(Theme.onPrimaryContainer, 0.3)
        }
    }

    RemoteImage {
        id: background

        width: parent.width
        height: 134
        radius: Theme.radiusCard
        source: header.editor.backgroundSource
        isChosenFile: header.editor.hasNewBackground
        mayChange: true
        placeholder: PlainPicture {}
        errorView: PlainPicture {}
        Accessible.ignored: true
    }
    IconButton {
        anchors { right: background.right; bottom: background.bottom; margins: 12 }
        kind: IconButton.Filled
        iconName: "photo_camera"
        iconSize: 20
        text: "更换背景图"
        onClicked: header.editor.pickBackground()
    }
    Avatar {
        id: avatar

        anchors { left: parent.left; leftMargin: 20; bottom: parent.bottom }
        size: 94
        ringWidth: 3
        // An empty name has a letter, too.
        name: header.editor.username.text.trim() || "U"
        source: header.editor.avatarSource
        isChosenFile: header.editor.hasNewAvatar
    }
    IconButton {
        anchors { right: avatar.right; bottom: avatar.bottom; margins: -2 }
        size: 32
        kind: IconButton.Filled
        iconName: "photo_camera"
        iconSize: 16
        text: "更换头像"
        onClicked: header.editor.pickAvatar()
    }
}

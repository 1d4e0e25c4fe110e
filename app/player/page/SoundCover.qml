import QtQuick
import Kivora.Player
import Kivora.Ui

/// In place of a picture, when there is only sound.
Rectangle {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player

    color: PlayerColours.surface

    Column {
        anchors.centerIn: parent
        // The button to play on has the middle.
        anchors.verticalCenterOffset: -96
        width: Math.min(parent.width - 64, 480)
        spacing: 16
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            name: "music_note"
            size: 56
            color: PlayerColours.accent
        }
        AppText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: root.player.title
            color: PlayerColours.content
            font: Theme.titleLarge
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
        }
    }
}

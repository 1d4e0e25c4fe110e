import QtQuick
import Kivora.Player
import Kivora.Ui

/// Shows what a press will do, and turns from one into the other.
PlayerOverlayButton {
    id: root

    property bool isPlaying: false
    /// From 0, the play shape, to 1, the pause shape.
    property real progress: isPlaying ? 1 : 0

    text: isPlaying ? AppStrings.text("暂停", "Pause") : AppStrings.text("播放", "Play")
    Behavior on progress { NumberAnimation { duration: 200; easing.type: Easing.InOutCubic } }

    contentItem: Item {
        Icon {
            anchors.centerIn: parent
            name: "play_arrow"
            size: root.iconSize
            color: root.contentColor
            opacity: 1 - root.progress
            rotation: 90 * root.progress
            scale: 1 - 0.3 * root.progress
        }
        Icon {
            anchors.centerIn: parent
            name: "pause"
            size: root.iconSize
            color: root.contentColor
            opacity: root.progress
            rotation: 90 * (root.progress - 1)
            scale: 0.7 + 0.3 * root.progress
        }
    }
}

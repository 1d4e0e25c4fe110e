import QtQuick
import Kivora.Player
import Kivora.Ui

/// In the middle of the picture: that it waits for data, or the button to play on.
Item {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player
    readonly property bool isWaiting: player.isBuffering || player.episodes.isSwitching
    readonly property bool isPaused: !player.isPlaying && !isWaiting && !player.isErrorShown && !player.isLoadingShown

    /// A badge takes the place for a moment.
    readonly property bool isCovered: player.levels.volumeBadge.isShown || player.levels.brightnessBadge.isShown
                                      || player.overlay.lockToast.isShown

    width: 64
    height: 64

    Rectangle {
        anchors.centerIn: parent
        width: 104
        height: 104
        radius: 52
        color: PlayerColours.badge
        opacity: root.isWaiting && !root.player.isLoadingShown && !root.player.isErrorShown ? 1 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Theme.durationLong } }

        Column {
            anchors.centerIn: parent
            spacing: 8

            ProgressRing {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 32
                color: PlayerColours.content
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: AppStrings.text("加载中...", "Loading…")
                color: PlayerColours.content
                font.pixelSize: 13
            }
        }
    }
    PlayerOverlayButton {
        anchors.centerIn: parent
        size: 64
        iconSize: 40
        iconName: "play_arrow"
        Accessible.name: AppStrings.text("播放", "Play")
        containerColor: PlayerColours.badge
        opacity: root.isPaused && !root.isCovered && root.player.overlay.isShown ? 1 : 0
        visible: opacity > 0
        scale: 0.8 + 0.2 * opacity
        Behavior on opacity { NumberAnimation { duration: Motion.duration(150) } }
        onClicked: root.player.togglePlaying()
    }
}

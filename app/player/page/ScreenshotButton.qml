import QtQuick
import Kivora.Player
import Kivora.Ui

/// Saves the picture that is to be seen, in full screen.
PlayerOverlayButton {
    id: root

    required property VanteloVideoPlayerState player
    readonly property bool isShown: player.opening.isInitialized && player.isFullscreen && player.canTakeScreenshot
                                    && !player.isSoundOnly
                                    && (player.overlay.isLocked ? player.overlay.lockButton.isShown : player.overlay.isShown)

    size: 36
    iconSize: 20
    radius: Theme.radiusSmall
    containerColor: PlayerColours.badge
    iconName: "photo_camera"
    text: AppStrings.text("截图", "Screenshot")
    opacity: isShown ? 1 : 0
    visible: opacity > 0
    onClicked: player.takeScreenshot()
    Behavior on opacity { NumberAnimation { duration: Motion.duration(150) } }
}

import QtQuick
import Kivora.Player
import Kivora.Ui

/// Keeps the screen from answering to taps, and unlocks it.
PlayerOverlayButton {
    id: root

    required property VanteloVideoPlayerState player
    readonly property PlayerOverlay overlay: player.overlay
    readonly property bool isShown: player.controlsEnabled && player.opening.isInitialized
                                    && (overlay.isLocked ? overlay.lockButton.isShown : overlay.isShown)

    size: 36
    iconSize: 20
    radius: Theme.radiusSmall
    containerColor: PlayerColours.badge
    iconName: overlay.isLocked ? "lock" : "lock_open"
    text: overlay.isLocked ? AppStrings.text("解锁", "Unlock") : AppStrings.text("锁定", "Lock")
    opacity: isShown ? 1 : 0
    visible: opacity > 0
    onClicked: overlay.toggleLock()
    Behavior on opacity { NumberAnimation { duration: Motion.duration(150) } }
}

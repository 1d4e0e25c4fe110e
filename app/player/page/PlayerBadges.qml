import QtQuick
import Kivora.Player
import Kivora.Ui

/// What is told over the picture for a moment. None of it takes the pointer.
Item {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player
    readonly property real upper: player.topInset + (player.isFullscreen ? 44 : 56)

    function percent(level: real): string { return Math.round(level * 100) + "%" }

    PlayerBadge {
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.upper
        isShown: root.player.seeking.isDragging
        text: PlayerText.time(visible ? root.player.seeking.displayedPosition : 0) + " / " + PlayerText.time(root.player.duration)
    }
    PlayerBadge {
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.upper
        isShown: root.player.overlay.speedBadge.isShown && !root.player.seeking.isDragging
        iconName: "speed"
        text: AppStrings.text(PlayerText.speed(root.player.speed).slice(0, -1) + "x倍速中", PlayerText.speed(root.player.speed))
    }
    PlayerBadge {
        anchors.centerIn: parent
        isShown: root.player.levels.volumeBadge.isShown
        iconName: root.player.levels.volume === 0 ? "volume_off" : root.player.levels.volume < 0.5 ? "volume_down" : "volume_up"
        text: root.percent(root.player.levels.volume)
    }
    PlayerBadge {
        anchors.centerIn: parent
        isShown: root.player.levels.brightnessBadge.isShown && !root.player.levels.volumeBadge.isShown
        iconName: root.player.levels.brightness < 1 / 3 ? "brightness_low"
                : root.player.levels.brightness < 2 / 3 ? "brightness_medium" : "brightness_high"
        text: root.percent(root.player.levels.brightness)
    }
    PlayerBadge {
        anchors.centerIn: parent
        isShown: root.player.overlay.lockToast.isShown
        iconName: root.player.overlay.isLocked ? "lock" : "lock_open"
        text: root.player.overlay.isLocked ? AppStrings.text("已锁定", "Locked") : AppStrings.text("已解锁", "Unlocked")
    }
}

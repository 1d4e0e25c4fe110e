import QtQuick
import Kivora.Player
import Kivora.Ui

/// The speed of playback and the menu to choose it.
PlayerMenuButton {
    id: root

    required property VanteloVideoPlayerState player

    enabled: player.canChangeSpeed
    text: player.speed === 1 ? AppStrings.text("倍速", "Speed") : PlayerText.speed(player.speed)
    hint: AppStrings.text("播放速度", "Playback speed")
    menu: AppMenu {
        implicitWidth: 128
        Repeater {
            model: root.player.speedChoices
            MenuOptionItem {
                required property double modelData
                text: PlayerText.speed(modelData)
                isChecked: root.player.speed === modelData
                onTriggered: root.player.setSpeed(modelData)
            }
        }
    }
}

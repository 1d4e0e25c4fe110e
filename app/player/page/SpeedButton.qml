import QtQuick
import Kivora.Player
import Kivora.Ui

/// The speed of playback and the menu to choose it.
PlayerTextButton {
    id: root

    required property VanteloVideoPlayerState player
    readonly property bool isMenuOpen: menu.visible
    property bool wasOpen: false

    enabled: player.allowSpeedChange
    text: player.speed === 1 ? AppStrings.text("倍速", "Speed") : PlayerText.speed(player.speed)
    Accessible.role: Accessible.ButtonMenu
    Accessible.name: AppStrings.text("播放速度", "Playback speed")
    // The press outside closes an open menu; the click must not open it again.
    onPressed: wasOpen = menu.visible
    onClicked: if (!wasOpen) menu.popup(root, (width - menu.implicitWidth) / 2, -menu.implicitHeight - 8)

    AppToolTip {
        text: root.Accessible.name
        visible: root.hovered && !root.isMenuOpen
    }
    AppMenu {
        id: menu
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

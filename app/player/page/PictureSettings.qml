import QtQuick
import Kivora.Player
import Kivora.Settings
import Kivora.Ui

/// How the picture fills the player, and how it is decoded: the second page of the settings panel.
Column {
    id: root

    required property var player

    width: parent?.width ?? 0
    spacing: 14

    PanelCard {
        width: parent.width
        title: AppStrings.text("画面比例", "Shape of the picture")
        Item {
            width: parent.width
            height: 52
            PanelChoice {
                anchors { fill: parent; margins: 8 }
                options: [AppStrings.text("自动", "Whole"), AppStrings.text("裁切填充", "Fill and crop"), AppStrings.text("拉伸填充", "Stretch")]
                chosen: root.player.fitMode - 1
                onPicked: index => root.player.fitMode = index + 1
            }
        }
    }
    PanelCard {
        width: parent.width
        visible: root.player.canChooseDecoder
        title: AppStrings.text("画质与解码", "Quality and decoding")
        Column {
            width: parent.width
            padding: 12
            spacing: 8
            Item {
                width: parent.width - 24
                height: 20
                AppText {
                    text: AppStrings.text("超分辨率", "Sharper picture")
                    color: PlayerColours.content
                    font.pixelSize: 14
                }
                AppText {
                    anchors.right: parent.right
                    text: "Anime4K"
                    color: PlayerColours.quietContent
                    font.pixelSize: 12
                }
            }
            PanelChoice {
                width: parent.width - 24
                options: [AppStrings.text("关闭", "Off"), AppStrings.text("效率 Lite", "Lite"), AppStrings.text("质量 Full", "Full")]
                chosen: PlayerSettingsProvider.anime4kType - 1
                onPicked: index => PlayerSettingsProvider.setAnime4kType(index + 1)
            }
        }
        PanelSwitchRow {
            text: AppStrings.text("硬件解码", "Hardware decoding")
            note: checked ? AppStrings.text("已启用", "On") : AppStrings.text("已关闭", "Off")
            enabled: root.player.allowDecoderSwitch
            checked: PlayerSettingsProvider.useHardwareAcceleration
            onToggled: root.player.toggleDecodingMode()
        }
    }
}

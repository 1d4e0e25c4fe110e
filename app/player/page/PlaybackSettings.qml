import QtQuick
import Kivora.Player
import Kivora.Settings
import Kivora.Ui

/// Opening titles, cache and player: the first page of the settings panel.
PanelCard {
    id: root

    required property var player
    /// In the order of the menu, each with its value in the settings.
    readonly property var cores: [["MPV", 0], ["MDK", 2], [AppStrings.text("原生", "Native"), 1]]
    readonly property int core: player.wantedCore

    Column {
        width: parent.width
        padding: 12
        spacing: 8

        Item {
            width: parent.width - 24
            height: 20
            AppText {
                text: AppStrings.text("跳过片头时间", "Skip the opening")
                color: PlayerColours.content
                font.pixelSize: 14
            }
            AppText {
                anchors.right: parent.right
                text: PlayerSettingsProvider.skipIntroDuration + AppStrings.text(" 秒", " s")
                color: PlayerColours.accent
                font.pixelSize: 13
            }
        }
        PanelSlider {
            width: parent.width - 24
            from: 0
            to: 180
            stepSize: 5
            value: PlayerSettingsProvider.skipIntroDuration
            Accessible.name: AppStrings.text("跳过片头时间", "Skip the opening")
            onMoved: PlayerSettingsProvider.setSkipIntroDuration(Math.trunc(value))
        }
        PanelButton {
            width: parent.width - 24
            enabled: root.player.allowSeek && PlayerSettingsProvider.skipIntroDuration > 0
            text: AppStrings.text("立即跳到设定时间", "Go there now")
            onClicked: root.player.seeking.onProgressSeek(PlayerSettingsProvider.skipIntroDuration * 1000)
        }
        PanelButton {
            width: parent.width - 24
            text: AppStrings.text("设置当前时间为片头", "The opening ends now")
            onClicked: root.player.setIntroEndHere()
        }
    }
    PanelSwitchRow {
        text: AppStrings.text("边看边存", "Keep what is watched")
        note: checked ? AppStrings.text("已启用（有问题请关闭）", "On (turn it off if there are problems)")
                      : AppStrings.text("已禁用", "Off")
        checked: PlayerSettingsProvider.enablePrecache
        onToggled: PlayerSettingsProvider.setEnablePrecache(checked)
    }
    Column {
        width: parent.width
        padding: 12
        spacing: 8
        AppText {
            text: AppStrings.text("播放器内核", "Player")
            color: PlayerColours.content
            font.pixelSize: 14
        }
        PanelChoice {
            width: parent.width - 24
            options: root.cores.map(core => core[0])
            chosen: root.cores.findIndex(core => core[1] === root.core)
            onPicked: index => root.player.wantedCore = root.cores[index][1]
        }
        AppText {
            width: parent.width - 24
            text: AppStrings.text("下次打开视频时生效", "From the next video on")
            color: PlayerColours.quietContent
            font.pixelSize: 12
        }
    }
    PanelSwitchRow {
        visible: root.core === 0
        text: AppStrings.text("广告拦截", "Block advertisements")
        note: AppStrings.text("过滤插播广告（仅 MPV 内核）", "Inserted ones, with MPV only")
        checked: PlayerSettingsProvider.enableAdBlockerFix
        onToggled: PlayerSettingsProvider.setEnableAdBlockerFix(checked)
    }
}

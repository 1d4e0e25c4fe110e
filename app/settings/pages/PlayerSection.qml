import QtQuick
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

/// How videos are played, and where comments and cloud videos come from.
LabeledSegmentedGroup {
    id: section

    required property SettingsPage page

    title: AppStrings.text("播放器设置", "Player Settings")

    MenuTile {
        iconName: "play_circle_outline"
        title: AppStrings.text("播放器内核", "Player Core")
        subtitle: AppStrings.text("当前", "Current") + "：" + PlayerSettingsProvider.playerCoreText
        menu: AppMenu {
            MenuOptionItem {
                text: AppStrings.text("MPV内核", "MPV Core")
                isChecked: section.page.playerCore === 0
                onTriggered: section.page.choosePlayerCore(0)
            }
            MenuOptionItem {
                text: AppStrings.text("原生内核", "Native Core")
                isChecked: section.page.playerCore === 1
                onTriggered: section.page.choosePlayerCore(1)
            }
            MenuOptionItem {
                text: "MDK内核"
                isChecked: section.page.playerCore === 2
                onTriggered: section.page.choosePlayerCore(2)
            }
        }
    }
    PageTile {
        page: "PlayerSettingsPage"
        iconName: "settings_suggest"
        title: AppStrings.text("播放器高级设置", "Advanced Player Settings")
        subtitle: PlayerSettingsProvider.backgroundPlayback
                  ? "后台播放已开启"
                  : AppStrings.text("硬件解码、边看边存、清除缓存等",
                                    "Hardware decode, video preload, clear cache, etc.")
    }
    PageTile {
        page: "NetdiskAccountsPage"
        iconName: "cloud"
        title: "网盘账号"
        subtitle: "123、天翼、115 的登录信息"
    }
    PageTile {
        page: "DanmakuServerSettingsPage"
        iconName: "subtitles"
        title: "弹幕API设置"
        subtitle: section.page.danmakuServer
    }
}

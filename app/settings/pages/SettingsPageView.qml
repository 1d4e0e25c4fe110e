import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    id: root

    title: AppStrings.text("设置", "Settings")

    SettingsPage { id: settings }
    // Only for the name of a language.
    LanguageSettingsPage { id: language }

    ScrollingBody {
        UserCard {
            x: 20
            width: parent.width - 40
            page: settings
        }
        HomeDisplaySection {
            width: parent.width
            page: settings
        }
        PlayerSection {
            width: parent.width
            page: settings
        }
        Loader {
            width: parent.width
            active: settings.offersEmby && HomeSettingsProvider.showEmby
            source: Navigator.viewOf("EmbySettingsSection")
        }
        LabeledSegmentedGroup {
            width: parent.width
            title: AppStrings.text("外观", "Appearance")

            PageTile {
                readonly property var look: [
                    {icon: "light_mode", text: AppStrings.text("当前: 浅色模式", "Current: Light Mode")},
                    {icon: "dark_mode", text: AppStrings.text("当前: 深色模式", "Current: Dark Mode")},
                    {icon: "brightness_auto", text: AppStrings.text("当前: 自动切换模式", "Current: Auto Mode")}
                ][ThemeProvider.themeMode]

                page: "ThemeSettingsPage"
                iconName: look.icon
                title: AppStrings.text("主题模式", "Theme Mode")
                subtitle: look.text
            }
            PageTile {
                page: "LanguageSettingsPage"
                iconName: "language"
                title: AppStrings.text("语言", "Language")
                subtitle: AppStrings.text("当前", "Current") + ": " + language.displayNameOf(LocaleNotifier.locale)
            }
        }
        LabeledSegmentedGroup {
            width: parent.width
            visible: Navigator.knows("PluginMarketPage")
            title: "规则仓库"

            SwitchTile {
                iconName: "cloud_sync"
                title: "GitHub 镜像加速"
                subtitle: isOn ? "已启用" : "已禁用"
                isOn: settings.isPluginMirrorEnabled
                onSwitched: value => settings.choosePluginMirror(value)
            }
        }
        SupportSection {
            width: parent.width
            page: settings
        }
        LabeledSegmentedGroup {
            width: parent.width
            visible: AuthSession.isAdmin && Navigator.knows("AdminConsolePage")
            title: "管理员"

            ChevronTile {
                iconName: "admin_panel_settings"
                title: "管理员控制台"
                onClicked: settings.openAdminConsole()
            }
        }
        LabeledSegmentedGroup {
            width: parent.width
            title: "帮助开发者"

            ChevronTile {
                iconName: "bug_report"
                title: "调试代码"
                subtitle: "输入调试代码以帮助开发者排查问题"
                onClicked: settings.askForDebugCode()
            }
        }
        AppText {
            width: parent.width
            topPadding: 24
            text: settings.rightsNotice
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

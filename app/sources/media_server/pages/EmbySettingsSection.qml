import QtQuick
import QtQml.Models
import Kivora.Core
import Kivora.MediaServer
import Kivora.Ui

/// The media server's part of the settings page.
LabeledSegmentedGroup {
    id: section

    readonly property string minutes: AppStrings.text("分钟", "minutes")

    title: AppStrings.text("Emby 设置", "Emby Settings")

    NavMenuTile {
        page: "EmbyAccountsPage"
        iconName: "account_circle"
        title: AppStrings.text("账号管理", "Account Management")
        subtitle: AppStrings.text("管理多个 Emby 账号并快速切换", "Manage multiple Emby accounts and switch quickly")
    }
    SwitchTile {
        iconName: "cached"
        title: AppStrings.text("启用缓存", "Enable Cache")
        subtitle: AppStrings.text("缓存首页数据以减少服务器负担", "Cache home data to reduce server load")
        isOn: EmbyProvider.cacheEnabled
        onSwitched: value => {
            EmbyProvider.cacheEnabled = value
            Notices.showSnackBar(value ? AppStrings.text("缓存已启用", "Cache enabled")
                                       : AppStrings.text("缓存已禁用", "Cache disabled"))
        }
    }
    MenuTile {
        iconName: "schedule"
        title: AppStrings.text("缓存时长", "Cache Duration")
        subtitle: `${AppStrings.text("当前", "Current")}：${EmbyProvider.cacheMinutes} ${section.minutes}`
        menu: AppMenu {
            id: menu

            Instantiator {
                model: [1, 3, 5, 10, 15, 30]
                onObjectAdded: (index, item) => menu.insertItem(index, item)
                onObjectRemoved: (index, item) => menu.removeItem(item)

                MenuOptionItem {
                    required property int modelData

                    text: `${modelData} ${section.minutes}`
                    value: modelData
                    isChecked: modelData === EmbyProvider.cacheMinutes
                    onChosen: value => {
                        EmbyProvider.cacheMinutes = value
                        Notices.showSnackBar(`${AppStrings.text("缓存时长已设置为", "Cache duration set to")} ${value} ${section.minutes}`)
                    }
                }
            }
        }
    }
    ChevronTile {
        iconName: "delete_sweep"
        title: AppStrings.text("清除缓存", "Clear Cache")
        subtitle: AppStrings.text("清除所有已缓存的数据", "Clear all cached data")
        onClicked: Navigator.show("ClearEmbyCacheDialog")
    }
}

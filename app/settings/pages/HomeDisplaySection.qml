import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

/// Which home page there is, and what it shows.
LabeledSegmentedGroup {
    id: section

    required property SettingsPage page

    title: AppStrings.text("首页显示", "Homepage Display")

    SwitchTile {
        iconName: "dashboard_customize"
        title: "新版首页"
        subtitle: "房间 / 片源 / 我的；关闭后恢复旧版首页"
        isOn: HomeAppearance.homeV2Enabled
        onSwitched: value => HomeAppearance.homeV2Enabled = value
    }
    SwitchTile {
        visible: HomeAppearance.homeV2Enabled
        iconName: "short_text"
        title: "底部导航显示文字"
        subtitle: "关闭后只显示图标"
        isOn: HomeAppearance.homeNavShowLabels
        onSwitched: value => HomeAppearance.homeNavShowLabels = value
    }
    NavMenuTile {
        visible: HomeAppearance.homeV2Enabled
        page: "HomeTitleStyleSheet"
        iconName: "title"
        title: "首页标题样式"
        subtitle: HomeAppearance.homeWordmarkStyle === HomeWordmarkStyle.echo ? "同频双影" : "双色分写"
    }
    SwitchTile {
        visible: !HomeAppearance.homeV2Enabled && section.page.offersResourceHall
        iconName: "explore"
        title: AppStrings.text("资源大厅", "Resource Hall")
        subtitle: AppStrings.text("浏览和搜索视频资源", "Browse and search video resources")
        isOn: HomeSettingsProvider.showResourceHall
        onSwitched: value => section.page.setTabShown(SettingsPage.ResourceHall, value)
    }
    SwitchTile {
        visible: !HomeAppearance.homeV2Enabled && section.page.offersRoom
        iconName: "meeting_room"
        title: AppStrings.text("房间", "Room")
        subtitle: AppStrings.text("创建或加入观影房间", "Create or join viewing rooms")
        isOn: HomeSettingsProvider.showRoom
        onSwitched: value => section.page.setTabShown(SettingsPage.Room, value)
    }
    SwitchTile {
        visible: !HomeAppearance.homeV2Enabled && section.page.offersEmby
        iconName: "video_collection"
        title: "Emby"
        subtitle: AppStrings.text("观看Emby资源", "Watch Emby resources")
        isOn: HomeSettingsProvider.showEmby
        onSwitched: value => section.page.setTabShown(SettingsPage.Emby, value)
    }
    SwitchTile {
        visible: !HomeAppearance.homeV2Enabled && section.page.offersAnime
        iconName: "live_tv"
        title: AppStrings.text("动漫", "Anime")
        subtitle: AppStrings.text("搜索动漫资源", "Search anime resources")
        isOn: HomeSettingsProvider.showAnime
        onSwitched: value => section.page.setTabShown(SettingsPage.Anime, value)
    }
}

import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("页面布局", "Layout")

    readonly property real cell: Math.min(width, 400)

    Sample {
        label: "PageHeader, SurfaceCard"
        Column {
            width: root.cell
            spacing: 8

            PageHeader {
                width: parent.width
                title: AppStrings.text("房间管理", "Rooms")
                subtitle: AppStrings.text("配置空房占位、指定房间和模型服务", "Empty rooms, fixed rooms and models")
                hasBack: true
                hasClose: true
            }
            SurfaceCard {
                width: parent.width
                AppText { text: AppStrings.text("卡片里的内容", "What a card holds") }
            }
        }
    }
    Sample {
        label: "CardSection"
        CardSection {
            width: root.cell
            title: AppStrings.text("直播信息", "Live stream")
            AppText { text: AppStrings.text("主播正在直播，1.2 万人观看", "On air, 12,000 people watch") }
        }
    }
    Sample {
        label: "LabeledSegmentedGroup"
        LabeledSegmentedGroup {
            width: root.cell
            title: AppStrings.text("配置", "Configuration")

            NavMenuTile {
                page: "AppConfigPage"
                iconName: "tune"
                title: AppStrings.text("应用配置", "App configuration")
            }
            ActionTile {
                iconName: "notifications"
                title: AppStrings.text("消息通知", "Notifications")
                subtitle: AppStrings.text("好友上线时提醒", "When friends come online")
                AppSwitch { checked: true }
            }
            ActionTile {
                title: AppStrings.text("版本", "Version")
                isTappable: false
                AppText { text: "4.3.2" }
            }
        }
    }
    Sample {
        label: "IconTag, ShapedIcon, DashedLinePainter"
        IconTag { iconName: "public"; label: AppStrings.text("公开", "Public") }
        IconTag { iconName: "lock"; label: AppStrings.text("私密", "Private") }
        ShapedIcon { iconName: "groups"; size: 56 }
        DashedLinePainter { width: 96; height: 20; color: Theme.outline }
        DashedLinePainter { width: 20; height: 56; isVertical: true; color: Theme.outline }
    }
    Sample {
        label: "LandscapeThumbnailPainter"
        LandscapeThumbnailPainter {
            width: 160
            height: 90
            sky: Theme.primaryContainer
            sun: Theme.tertiary
            farHill: Theme.inversePrimary
            nearHill: Theme.primary
        }
    }
    Sample {
        label: "EmptyStateView"
        EmptyStateView {
            width: root.cell
            height: implicitHeight
            iconName: "error_outline"
            title: AppStrings.text("加载失败", "Could not load")
            message: AppStrings.text("无法连接到服务器，请检查网络后重试", "The service cannot be reached")
            TonalButton { text: AppStrings.text("重试", "Try again"); iconName: "refresh" }
        }
    }
    Sample {
        label: "EmptyStateView: isCompact"
        EmptyStateView {
            width: root.cell
            height: implicitHeight
            isCompact: true
            iconName: "search_off"
            title: AppStrings.text("没有找到相关结果", "Nothing found")
        }
    }
}

import QtQuick
import Kivora.Settings
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("品牌与页首", "Brand and page head")

    Sample {
        label: "HomeWordmark"
        HomeWordmark { style: HomeWordmarkStyle.splitTone }
        Item { width: 16; height: 1 }
        HomeWordmark { style: HomeWordmarkStyle.echo }
    }
    Sample {
        label: "HomeWordmark { size: 52 }"
        HomeWordmark { style: HomeWordmarkStyle.splitTone; size: 52 }
        Item { width: 32; height: 1 }
        HomeWordmark { style: HomeWordmarkStyle.echo; size: 52 }
    }
    Rectangle {
        width: Math.min(root.width, 420)
        height: 56
        color: Theme.surfaceContainer
        PageTitleRow {
            width: parent.width
            titleItem: HomeWordmark {}
            IconButton { iconName: "calendar_month"; text: AppStrings.text("官方排片表", "Schedule") }
            IconButton { iconName: "search"; text: AppStrings.text("搜索", "Search") }
        }
    }
    Rectangle {
        width: Math.min(root.width, 420)
        height: 56
        color: Theme.surfaceContainer
        PageTitleRow {
            width: parent.width
            title: "片源"
            IconButton { iconName: "search"; text: AppStrings.text("搜索", "Search") }
        }
    }
}

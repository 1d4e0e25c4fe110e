import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("选择", "Choices")

    Sample {
        label: "AppSwitch"
        AppSwitch { Accessible.name: "off" }
        AppSwitch { checked: true; Accessible.name: "on" }
        AppSwitch { enabled: false; Accessible.name: "off" }
        AppSwitch { enabled: false; checked: true; Accessible.name: "on" }
    }
    Sample {
        AppSwitch { text: AppStrings.text("自动播放下一集", "Play the next episode"); checked: true; width: 280 }
    }
    Sample {
        label: "AppCheckBox"
        Column {
            AppCheckBox { text: AppStrings.text("记住我", "Remember me"); checked: true }
            AppCheckBox { text: AppStrings.text("接收通知", "Notify me") }
            AppCheckBox { text: AppStrings.text("部分选中", "Some of them"); tristate: true; checkState: Qt.PartiallyChecked }
            AppCheckBox { text: AppStrings.text("不可用", "Disabled"); enabled: false; checked: true }
        }
    }
    Sample {
        label: "AppRadioButton"
        Column {
            AppRadioButton { text: AppStrings.text("公开房间", "Public room"); checked: true }
            AppRadioButton { text: AppStrings.text("仅限好友", "Friends only") }
            AppRadioButton { text: AppStrings.text("不可用", "Disabled"); enabled: false }
        }
    }
    Sample {
        label: "AppSlider"
        Column {
            AppSlider { value: 0.6 }
            AppSlider { value: 0.3; enabled: false }
        }
    }
    Sample {
        label: "AssistChip · FilterChip · InputChip"
        Flow {
            width: Math.min(380, root.width)
            spacing: 8
            AssistChip { text: AppStrings.text("复制链接", "Copy link"); iconName: "link" }
            FilterChip { text: AppStrings.text("未看完", "Unfinished"); checked: true }
            FilterChip { text: AppStrings.text("电影", "Films") }
            InputChip { text: AppStrings.text("动画", "Animation") }
            AssistChip { text: AppStrings.text("不可用", "Disabled"); iconName: "link"; enabled: false }
        }
    }
    Sample {
        label: "AppTabBar"
        AppTabBar {
            width: Math.min(380, root.width)
            AppTabButton { text: AppStrings.text("聊天", "Chat"); badge: 3 }
            AppTabButton { text: AppStrings.text("成员", "Members") }
            AppTabButton { text: AppStrings.text("播放列表", "Playlist") }
        }
    }
    Sample {
        label: "iconName"
        AppTabBar {
            width: Math.min(300, root.width)
            currentIndex: 1
            AppTabButton { iconName: "home"; text: AppStrings.text("首页", "Home") }
            AppTabButton { iconName: "person"; text: AppStrings.text("我的", "Me") }
        }
    }
}

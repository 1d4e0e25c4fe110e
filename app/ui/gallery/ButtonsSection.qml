import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("按钮", "Buttons")

    readonly property string create: AppStrings.text("创建房间", "Create room")
    readonly property string remove: AppStrings.text("删除", "Delete")

    Sample {
        label: "FilledButton"
        FilledButton { text: root.create }
        FilledButton { text: root.create; iconName: "add" }
    }
    Sample {
        label: "isBusy · disabled"
        FilledButton { text: root.create; isBusy: true }
        FilledButton { text: root.create; enabled: false }
    }
    Sample {
        label: "isDestructive"
        FilledButton { text: root.remove; isDestructive: true }
        TonalButton { text: root.remove; isDestructive: true }
        OutlinedButton { text: root.remove; isDestructive: true }
    }
    Sample {
        label: "TonalButton"
        TonalButton { text: AppStrings.text("播放", "Play") }
        TonalButton { text: AppStrings.text("播放", "Play"); iconName: "play_arrow" }
        TonalButton { text: AppStrings.text("播放", "Play"); enabled: false }
    }
    Sample {
        label: "OutlinedButton"
        OutlinedButton { text: AppStrings.text("导出", "Export") }
        OutlinedButton { text: AppStrings.text("导出", "Export"); iconName: "file_download" }
        OutlinedButton { text: AppStrings.text("导出", "Export"); enabled: false }
    }
    Sample {
        label: "TextButton"
        TextButton { text: AppStrings.text("取消", "Cancel") }
        TextButton { text: AppStrings.text("了解更多", "Learn more"); iconName: "open_in_new" }
        TextButton { text: AppStrings.text("取消", "Cancel"); enabled: false }
    }
    Sample {
        label: "IconButton: Plain, Filled, Tonal, disabled"
        IconButton { iconName: "settings"; text: AppStrings.text("设置", "Settings") }
        IconButton { iconName: "add"; kind: IconButton.Filled; text: root.create }
        IconButton { iconName: "edit"; kind: IconButton.Tonal; text: AppStrings.text("编辑", "Edit") }
        IconButton { iconName: "edit"; enabled: false; text: AppStrings.text("编辑", "Edit") }
        IconButton { iconName: "edit"; enabled: false; kind: IconButton.Filled; text: AppStrings.text("编辑", "Edit") }
    }
    Sample {
        label: "checkable"
        IconButton { iconName: "favorite"; checkable: true; text: AppStrings.text("收藏", "Favourite") }
        IconButton { iconName: "favorite"; checkable: true; checked: true; text: AppStrings.text("收藏", "Favourite") }
        IconButton { iconName: "notifications"; checkable: true; text: AppStrings.text("提醒我", "Remind me") }
    }
    Sample {
        label: "MenuButton"
        MenuButton {
            popup: AppMenu {
                MenuOptionItem { text: AppStrings.text("分享房间", "Share Room"); iconName: "share" }
                MenuOptionItem { text: AppStrings.text("自动播放", "Play automatically"); isChecked: true }
                MenuOptionItem { text: AppStrings.text("导出日志", "Export log"); enabled: false }
                MenuOptionItem { text: AppStrings.text("删除房间", "Delete Room"); iconName: "delete"; isDestructive: true }
            }
        }
    }
    Sample {
        label: "OptionMenuButton"
        OptionMenuButton {
            iconName: "graphic_eq"
            label: AppStrings.text("音轨", "Sound")
            options: [{ index: 0, name: AppStrings.text("中文", "Chinese") }, { index: 1, name: AppStrings.text("英文", "English") }]
            selected: 0
            onPicked: index => selected = index
        }
    }
    Sample {
        label: AppStrings.text("键盘焦点", "Keyboard focus")
        FilledButton {
            text: root.create
            Component.onCompleted: forceActiveFocus(Qt.TabFocusReason)
            // A window that becomes active would hide the ring.
            onActiveFocusChanged: focusReason = Qt.TabFocusReason
        }
    }
}

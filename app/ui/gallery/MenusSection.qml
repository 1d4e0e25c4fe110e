import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("菜单", "Menus")

    Sample {
        label: "AppMenu"
        Item {
            width: 220
            height: 216
            TapHandler { onTapped: menu.open() }
            AppMenu {
                id: menu
                visible: root.isPicture
                currentIndex: 1
                MenuOptionItem { text: AppStrings.text("分享房间", "Share Room"); iconName: "share" }
                MenuOptionItem { text: AppStrings.text("邀请好友", "Invite Friends"); iconName: "person_add" }
                MenuOptionItem { text: AppStrings.text("房间设置", "Room Settings"); iconName: "settings"; enabled: false }
                MenuOptionItem { text: AppStrings.text("删除房间", "Delete Room"); iconName: "delete"; isDestructive: true }
            }
        }
    }
    Sample {
        label: "isChecked"
        Item {
            width: 180
            height: 160
            TapHandler { onTapped: speeds.open() }
            AppMenu {
                id: speeds
                visible: root.isPicture
                MenuOptionItem { text: "1.0x"; isChecked: true }
                MenuOptionItem { text: "1.5x" }
                MenuOptionItem { text: "2.0x" }
            }
        }
    }
    Sample {
        label: "AppComboBox"
        Item {
            width: 220
            height: 240
            AppComboBox {
                width: 200
                label: AppStrings.text("清晰度", "Quality")
                model: ["1080P", "720P", "480P"]
                popup.visible: root.isPicture
            }
        }
    }
    Sample {
        label: "AppToolTip"
        Item {
            width: 160
            height: 60
            AppToolTip {
                y: 8
                delay: 0
                text: AppStrings.text("复制房间号", "Copy the room code")
                visible: root.isPicture
            }
        }
    }
}

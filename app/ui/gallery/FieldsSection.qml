import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("输入", "Fields")

    readonly property string roomName: AppStrings.text("房间名称", "Room name")
    readonly property string evening: AppStrings.text("周五电影夜 2026", "Friday film night 2026")

    Sample {
        label: "AppTextField"
        AppTextField { label: root.roomName; helperText: AppStrings.text("最多 20 个字", "20 characters at most") }
    }
    Sample {
        label: "text · hasCounter · hasClearButton"
        AppTextField { label: root.roomName; text: root.evening; hasCounter: true; maximumLength: 30; hasClearButton: true }
    }
    Sample {
        label: "errorText"
        AppTextField {
            label: AppStrings.text("邮箱", "Email")
            text: "mei@example"
            errorText: AppStrings.text("请输入完整的邮箱地址", "Please enter a complete address")
            leadingIcon: "mail"
        }
    }
    Sample {
        label: "isPassword"
        AppTextField { label: AppStrings.text("密码", "Password"); text: "correct horse"; isPassword: true; leadingIcon: "lock" }
    }
    Sample {
        label: "characters"
        AppTextField {
            label: AppStrings.text("服务器地址", "Server")
            text: "http://192.168.1.10:5244/dav"
            characters: Qt.ImhUrlCharactersOnly
        }
    }
    Sample {
        label: "placeholderText"
        AppTextField { placeholderText: AppStrings.text("说点什么…", "Say something…") }
    }
    Sample {
        label: "disabled"
        AppTextField { label: root.roomName; text: root.evening; enabled: false }
    }
    Sample {
        label: AppStrings.text("焦点", "Focus")
        AppTextField { label: root.roomName; placeholderText: root.evening; Component.onCompleted: forceActiveFocus() }
    }
    Sample {
        label: "SearchField"
        SearchField { placeholderText: AppStrings.text("搜索影片、房间、好友", "Films, rooms, friends") }
    }
    Sample {
        label: "SearchField"
        SearchField { text: AppStrings.text("千与千寻", "Spirited Away") }
    }
    Sample {
        label: "AppComboBox"
        AppComboBox { label: AppStrings.text("清晰度", "Quality"); model: ["1080P", "720P", "480P"] }
    }
    Sample {
        label: "AppTextArea"
        AppTextArea {
            label: AppStrings.text("公告", "Announcement")
            text: AppStrings.text("今晚八点准时开始，记得带上零食。\n迟到的人负责讲一个笑话！", "We start at eight. Bring snacks.\nWhoever is late tells a joke!")
            maximumLength: 200
        }
    }
    Sample {
        label: "SelectableText"
        SelectableText { text: AppStrings.text("房间号 638 204", "Room code 638 204"); font: Theme.bodyLarge }
    }
}

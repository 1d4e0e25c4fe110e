import QtQuick
import Kivora.AdminConfiguration
import Kivora.Ui

CardSection {
    id: section

    required property AdminAppConfigPage page

    title: "系统状态"

    Column {
        AppSwitch {
            width: parent.width
            text: "维护模式"
            checked: (section.page.revision, section.page.readPath("maintenance_mode", false))
            onToggled: section.page.switchMaintenance(checked)
        }
        ConfigSwitch {
            width: parent.width
            page: section.page
            path: "allow_registration"
            byDefault: true
            text: "允许注册"
        }
        ConfigSwitch {
            width: parent.width
            page: section.page
            path: "enable_traffic_tracing"
            byDefault: true
            text: "启用流量溯源"
        }
        Item {
            width: 1
            height: 8
        }
        ConfigTextArea {
            width: parent.width
            page: section.page
            path: "maintenance_message"
            byDefault: "系统正在维护中，请稍后再试"
            label: "维护消息"
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Ui

/// An account in the list, with what can be done to it.
PressableCard {
    id: card

    required property adminUser user

    signal chosen(string action)

    component Fact: Row {
        id: fact

        required property string iconName
        required property string label
        required property var value

        spacing: 4

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: fact.iconName
            isOutlined: true
            size: 16
            color: Theme.onSurfaceVariant
        }
        AppText {
            anchors.verticalCenter: parent.verticalCenter
            text: fact.label + ": " + fact.value
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
        }
    }

    accessibleName: "查看 " + user.name + " 的详细信息"

    ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 8

            ColumnLayout {
                spacing: 4

                RowLayout {
                    spacing: 6

                    AppText {
                        Layout.fillWidth: true
                        Layout.maximumWidth: implicitWidth + 1
                        text: card.user.name
                        font.pixelSize: 15
                        font.weight: Font.Bold
                    }
                    PillBadge {
                        visible: card.user.isAdmin
                        text: "管理员"
                    }
                    PillBadge {
                        visible: !card.user.isActive
                        text: "已禁用"
                        color: Theme.errorContainer
                        textColor: Theme.onErrorContainer
                    }
                    Item { Layout.fillWidth: true }
                }
                AppText {
                    Layout.fillWidth: true
                    text: card.user.email
                    color: Theme.onSurfaceVariant
                }
            }
            MenuButton {
                text: "更多操作"
                popup: AppMenu {
                    id: menu

                    MenuOptionItem {
                        text: "编辑"
                        value: "edit"
                        iconName: "edit"
                        onChosen: value => card.chosen(value)
                    }
                    MenuOptionItem {
                        text: card.user.isActive ? "禁用" : "启用"
                        value: card.user.isActive ? "disable" : "enable"
                        iconName: card.user.isActive ? "block" : "check_circle"
                        isDestructive: card.user.isActive
                        onChosen: value => card.chosen(value)
                    }
                    MenuOptionItem {
                        text: "重置密码"
                        value: "reset_password"
                        iconName: "lock_reset"
                        onChosen: value => card.chosen(value)
                    }
                }
            }
        }
        Flow {
            Layout.fillWidth: true
            spacing: 16

            Fact {
                iconName: "meeting_room"
                label: "创建房间"
                value: card.user.roomCount
            }
            Fact {
                iconName: "chat_bubble"
                label: "发送消息"
                value: card.user.messageCount
            }
            Fact {
                iconName: "calendar_today"
                label: "注册时间"
                value: card.user.registeredOn
            }
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.AdminBots
import Kivora.Ui

/// One bot: how it is doing, its account and its switches; the rest unfolds.
SurfaceCard {
    id: card

    required property BotEditor bot
    required property int index

    signal removed

    Column {
        spacing: 12

        RowLayout {
            width: parent.width
            spacing: 12

            Icon {
                name: "smart_toy"
                isOutlined: !card.bot.isEnabled
                size: 28
                color: card.bot.isEnabled ? Theme.primary : Theme.onSurfaceVariant
            }
            ColumnLayout {
                spacing: 2

                AppText {
                    Layout.fillWidth: true
                    text: card.bot.id || "Bot " + (card.index + 1)
                    font.pixelSize: 16
                    font.weight: Font.Bold
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    Accessible.role: Accessible.Heading
                }
                AppText {
                    Layout.fillWidth: true
                    text: card.bot.accountName
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
            }
            IconButton {
                iconName: "delete"
                text: "删除 Bot"
                onClicked: card.removed()
            }
        }
        Flow {
            width: parent.width
            spacing: 6

            Repeater {
                model: card.bot.marks

                IconTag {
                    required property var modelData

                    iconName: modelData.icon
                    label: modelData.label
                    isLit: modelData.isLit
                }
            }
        }
        Divider { width: parent.width }
        AppComboBox {
            id: account

            function showChosen(): void { currentIndex = Qt.binding(() => card.bot.accountIndex) }

            width: parent.width
            label: "机器人用户"
            placeholderText: count > 0 ? "请选择 Bot 用户" : "暂无可选 Bot 用户"
            helperText: count > 0 ? "已自动获取 Bot 用户，无需手动填写内部信息。"
                                  : "请先创建内部 Bot 账号，刷新页面后即可选择。"
            errorText: AppStrings.text(card.bot.account.problem.chinese, card.bot.account.problem.english)
            model: card.bot.accountOptions
            onActivated: index => card.bot.chooseAccount(index)
            // Other options make it start at the first of them.
            onModelChanged: showChosen()
            Component.onCompleted: showChosen()

            Connections {
                target: card.bot.account
                function onFocusWanted() { account.forceActiveFocus(Qt.ShortcutFocusReason) }
            }
        }
        CardSwitch {
            iconName: "power_settings_new"
            title: "启用 Bot"
            subtitle: "关闭后保存，约 10 秒内停止进房和回复。"
            isOn: card.bot.isEnabled
            onSwitched: value => card.bot.isEnabled = value
        }
        CardSwitch {
            iconName: "public"
            title: "自动进入空公开房"
            subtitle: "自动托管没有真人的公开房；私密房不会因此自动进入。"
            isOn: card.bot.joinsEmptyRooms
            onSwitched: value => card.bot.joinsEmptyRooms = value
        }
        CardSwitch {
            iconName: "person_add"
            title: "允许被用户召唤"
            subtitle: card.bot.summonNote
            isOn: card.bot.allowsSummon
            onSwitched: value => card.bot.allowsSummon = value
        }
        FoldingSection {
            width: parent.width
            title: "详细配置"
            subtitle: "默认驻守、房间范围、触发方式和回复限制"
            iconName: "tune"
            isOpen: card.bot.limits.isOpen
            onToggled: card.bot.limits.isOpen = !isOpen

            BotDetails { bot: card.bot }
        }
    }
}

import QtQuick
import Kivora.AdminBots
import Kivora.Ui

/// What is seldom changed about a bot.
Column {
    id: details

    required property BotEditor bot

    spacing: 12

    AppTextField {
        width: parent.width
        readOnly: true
        label: "Bot 标识（自动生成）"
        helperText: "系统自动生成，用于区分 Bot，无需填写或修改。"
        text: details.bot.id
    }
    CardSwitch {
        iconName: "star"
        title: "作为默认公开驻守 Bot"
        subtitle: "只有默认 Bot 扫描空公开房；平台同时只保留一个默认 Bot。"
        isOn: details.bot.isDefault
        onSwitched: value => details.bot.isDefault = value
    }
    CardSwitch {
        iconName: "group_add"
        title: "计入房间人数"
        subtitle: "开启：计入 max_members；关闭：仍显示在线，但不占房间名额。"
        isOn: details.bot.occupiesSlot
        onSwitched: value => details.bot.occupiesSlot = value
    }
    FormTextArea {
        width: parent.width
        field: details.bot.rooms
        label: "指定房间常驻（公开/私密均可）"
        helperText: "逗号或换行分隔。私密房只有在这里指定后才会进入。"
        placeholderText: "例如 ABCD1234, ROOM0001"
        characters: Qt.ImhLatinOnly
        minimumLines: 1
        maximumLines: 6
    }
    FormTextArea {
        width: parent.width
        field: details.bot.aliases
        label: "触发别名"
        helperText: "逗号或换行分隔；聊天中 @ 用户名或别名会触发回复。"
        placeholderText: "例如 机器人, 小助手"
        minimumLines: 1
        maximumLines: 4
    }
    IconTitle {
        width: parent.width
        iconName: "speed"
        title: "回复限制"
    }
    NumberInputs {
        width: parent.width
        section: details.bot.limits
    }
    FormTextArea {
        width: parent.width
        field: details.bot.persona
        label: "Bot 性格提示词"
        placeholderText: "例如：话不多但很捧场，喜欢接梗"
        minimumLines: 2
        maximumLines: 6
    }
}

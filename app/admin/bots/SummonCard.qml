import QtQuick
import Kivora.AdminBots
import Kivora.Core
import Kivora.Ui

/// Who may call a bot into a room, and how long it stays.
SurfaceCard {
    id: card

    required property BotAdminPage page
    readonly property SummonSettings summon: page.summon

    Column {
        spacing: 12

        IconTitle {
            width: parent.width
            iconName: "person_add"
            title: "谁可以在房间内召唤 Bot"
            size: 16
        }
        CardSwitch {
            iconName: "record_voice_over"
            title: "启用用户召唤"
            subtitle: "开启后，按下方召唤权限规则控制；管理员始终可以召唤。"
            isOn: card.summon.isEnabled
            onSwitched: value => card.summon.isEnabled = value
        }
        StatusNote {
            width: parent.width
            tone: card.summon.isEnabled ? SnackTone.success : SnackTone.info
            text: card.summon.isEnabled
                  ? card.summon.accessLabel + "权限已生效。Bot 还必须同时启用“允许被用户召唤”。"
                  : "当前关闭后，房间内不会出现召唤入口；权限选择和白名单会保留但暂不生效。"
        }
        IconTitle {
            width: parent.width
            iconName: "lock_open"
            title: "召唤权限"
        }
        SegmentedChoiceBar {
            width: parent.width
            options: ["allowlist", "all"]
            labelOf: mode => mode === "all" ? "全体用户" : "指定用户"
            iconOf: mode => mode === "all" ? "public" : "group"
            selected: card.summon.accessMode
            onChosen: mode => card.summon.accessMode = mode
        }
        AppText {
            width: parent.width
            text: card.summon.accessNote
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        SummonUsers {
            width: parent.width
            visible: card.summon.accessMode === "allowlist"
            page: card.page
        }
        FoldingSection {
            width: parent.width
            title: "驻留与冷却"
            subtitle: "控制 Bot 被召唤后多久退出，以及召唤频率"
            iconName: "timer"
            isOpen: card.summon.stay.isOpen
            onToggled: card.summon.stay.isOpen = !isOpen

            NumberInputs { section: card.summon.stay }
        }
    }
}

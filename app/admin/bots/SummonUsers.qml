import QtQuick
import Kivora.AdminBots
import Kivora.Ui

/// Those who may call bots, and a search for more of them.
Column {
    id: users

    required property BotAdminPage page
    readonly property SummonSettings summon: page.summon
    readonly property bool isSearching: search.text.trim() !== "" && summon.searchedText !== ""

    spacing: 12

    IconTitle {
        width: parent.width
        iconName: "group"
        title: "指定用户"
    }
    Flow {
        width: parent.width
        visible: chosen.count > 0
        spacing: 8

        Repeater {
            id: chosen

            model: users.summon.chosen

            InputChip {
                required property summonUser item

                text: item.name
                onRemoved: users.summon.toggle(item.id)
            }
        }
    }
    AppText {
        width: parent.width
        visible: chosen.count === 0
        text: "尚未选择用户。搜索下方用户并点选后，才允许他们召唤 Bot。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppText {
        text: "添加可召唤用户"
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
        Accessible.ignored: true
    }
    SearchField {
        id: search

        width: parent.width
        placeholderText: "输入用户名或邮箱搜索"
        Accessible.name: "添加可召唤用户"
        pause: 300
        onSearched: users.page.search(text)
    }
    ProblemLine {
        width: parent.width
        visible: text !== "" && search.text.trim() !== ""
        text: users.page.searchProblem
    }
    AppText {
        width: parent.width
        visible: users.isSearching && found.count === 0 && users.page.searchProblem === ""
        text: "没有匹配的普通用户"
        color: Theme.onSurfaceVariant
    }
    Flow {
        width: parent.width
        visible: users.isSearching && found.count > 0
        spacing: 8

        Repeater {
            id: found

            model: users.summon.found

            FilterChip {
                required property summonUser item

                text: item.name
                checked: item.isChosen
                onClicked: users.summon.toggle(item.id)
            }
        }
    }
}

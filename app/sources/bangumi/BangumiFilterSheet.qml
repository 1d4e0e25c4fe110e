import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Order and filters of the schedule. Closes with a map like `filters` when they are to be applied.
SheetFrame {
    id: sheet

    /// "sort", "onlyWatching", "hideWatched" and "hideDropped".
    required property var filters
    property var choice: filters

    function choose(key: string, value: var): void {
        choice = Object.assign({}, choice, { [key]: value })
    }

    heightFactor: 0.9
    Accessible.name: "筛选与排序"

    head: SheetHead { title: "筛选与排序" }

    Column {
        x: 24
        width: parent.width - 48
        topPadding: 8
        bottomPadding: 8
        spacing: 16

        AccentLabel {
            width: parent.width
            label: "排序"
        }
        SegmentedChoiceBar {
            width: parent.width
            options: ["popularity", "rating", "defaultOrder"]
            labelOf: sort => ({ popularity: "热度", rating: "评分", defaultOrder: "首播日" })[sort]
            selected: sheet.choice.sort
            onChosen: sort => sheet.choose("sort", sort)
        }
        SegmentedList {
            width: parent.width

            SwitchTile {
                iconName: "bookmark"
                title: "只看在追"
                subtitle: "只保留标了「在看」的番剧"
                isOn: sheet.choice.onlyWatching
                onSwitched: value => sheet.choose("onlyWatching", value)
            }
            SwitchTile {
                iconName: "check_circle"
                title: "隐藏已看"
                subtitle: "不再显示标记为「看过」的番剧"
                isOn: sheet.choice.hideWatched
                onSwitched: value => sheet.choose("hideWatched", value)
            }
            SwitchTile {
                iconName: "visibility_off"
                title: "隐藏弃番"
                subtitle: "不再显示标记为「抛弃」的番剧"
                isOn: sheet.choice.hideDropped
                onSwitched: value => sheet.choose("hideDropped", value)
            }
        }
        AppText {
            width: parent.width
            text: "追番数据只保存在本机，不连接 Bangumi 账号。换设备后需要重新标记。"
            wrapMode: Text.Wrap
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
    }

    foot: RowLayout {
        x: 24
        width: parent.width - 48
        height: 72
        spacing: 12

        OutlinedButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            text: "重置"
            onClicked: sheet.choice = { sort: "popularity", onlyWatching: false, hideWatched: false, hideDropped: false }
        }
        FilledButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 3
            text: "应用"
            onClicked: sheet.route.close(sheet.choice)
        }
    }
}

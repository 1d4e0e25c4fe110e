import QtQuick
import Kivora.BilibiliPages
import Kivora.Ui

/// Search on bilibili. Closes with the link of what was picked.
AppPage {
    id: view

    property string type: "video"

    title: "搜索"
    scroller: list

    BilibiliSearchPage { id: page; type: view.type }

    Column {
        id: head

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: list.rowWidth
        spacing: 12

        SearchField {
            id: field

            width: parent.width
            focus: true
            placeholderText: "搜索视频、番剧、影视"
            onSearched: page.search(text)
            onAccepted: if (text.trim() === "") page.askForKeyword()
        }
        SegmentedChoiceBar {
            width: parent.width
            options: page.types
            selected: page.type
            labelOf: type => page.labelOf(type)
            onChosen: type => page.type = type
            Accessible.role: Accessible.Grouping
            Accessible.name: "搜索类型"
        }
        AppProgressBar {
            width: parent.width
            opacity: page.isLoading && page.results.length > 0 ? 1 : 0
        }
    }
    AppListView {
        id: list

        anchors { top: head.bottom; topMargin: 4; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 16
        visible: page.results.length > 0
        spacing: 4
        bottomMargin: 24
        model: page.results
        delegate: SegmentedListItem {
            id: row

            required property var modelData
            required property int index

            width: list.rowWidth
            isFirst: index === 0
            isLast: index === list.count - 1

            BilibiliSearchRow {
                width: row.width
                result: row.modelData
                isPoster: page.hasPosters
                onClicked: view.route.close(row.modelData.link)
            }
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isLoading && page.results.length === 0
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: head.y + head.height }
        visible: !page.isLoading && page.results.length === 0
        iconName: page.problem ? "search_off" : "search"
        title: page.problem || "搜索关键词后选择资源"
        message: page.problem ? "" : "支持视频、番剧、影视和课程等可解析结果"

        TextButton {
            visible: page.problem !== "" && field.text.trim() !== ""
            iconName: "refresh"
            text: "重试"
            onClicked: field.search()
        }
    }
}

import QtQuick
import Kivora.CmsPages
import Kivora.Core
import Kivora.Ui

/// Searches the sources of the service and the person's own, one at a time.
AppPage {
    id: view

    property string initialKeyword
    readonly property bool hasEngines: page.engineNames.length > 0

    function search(): void {
        page.search(field.text)
        if (results.visible)
            results.forceActiveFocus()
    }
    function searchFor(word: string): void {
        field.text = word
        field.search()
    }

    title: "搜索"
    scroller: results.visible ? results : start
    actions: [
        IconButton {
            iconName: "rss_feed"
            text: "订阅管理"
            onClicked: Navigator.show("SubscriptionSourcesPage")
        },
        IconButton {
            iconName: "shield"
            text: "代理设置"
            onClicked: page.openProxySettings()
        }
    ]

    MultiSourceSearchPage {
        id: page

        initialKeyword: view.initialKeyword
    }

    Item {
        id: bar

        anchors { top: parent.top; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.lists) - 32
        height: 60

        SuggestingSearchField {
            id: field

            anchors { left: parent.left; right: bulb.left; rightMargin: 4; verticalCenter: parent.verticalCenter }
            focus: true
            text: view.initialKeyword
            placeholderText: "输入关键词搜索..."
            suggestions: page.suggestions
            onSearched: if (text !== "") view.search()
        }
        IconButton {
            id: bulb

            anchors { right: go.left; rightMargin: 4; verticalCenter: parent.verticalCenter }
            iconName: "lightbulb"
            isOutlined: !page.suggestionsEnabled
            contentColor: page.suggestionsEnabled ? Theme.primary : Theme.onSurfaceVariant
            text: page.suggestionsEnabled ? "关闭搜索提示" : "开启搜索提示"
            onClicked: {
                page.toggleSuggestions()
                if (page.suggestionsEnabled)
                    field.forceActiveFocus()
            }
        }
        IconButton {
            id: go

            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            kind: IconButton.Filled
            iconName: "search"
            text: "搜索"
            onClicked: view.search()
        }
    }

    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isLoadingSources
        size: 50
    }
    Item {
        id: side

        anchors { top: bar.bottom; bottom: parent.bottom; left: parent.left }
        width: page.sideBarCollapsed ? 50 : 100
        visible: !page.isLoadingSources && view.hasEngines

        Behavior on width { NumberAnimation { duration: Motion.duration(300); easing: Theme.curveInOut } }

        IconButton {
            id: fold

            anchors.horizontalCenter: parent.horizontalCenter
            iconName: "chevron_left"
            text: page.sideBarCollapsed ? "展开" : "收起"
            rotation: page.sideBarCollapsed ? 180 : 0
            onClicked: page.sideBarCollapsed = !page.sideBarCollapsed

            Behavior on rotation { NumberAnimation { duration: Motion.duration(300); easing: Theme.curveInOut } }
        }
        ChoiceRail {
            id: rail

            anchors { top: fold.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
            names: page.engineNames
            selected: page.selectedEngine
            isCollapsed: page.sideBarCollapsed
            onChosen: index => page.selectEngine(index, field.text)
            onMenuRequested: index => page.editEngine(index)
        }
    }
    Item {
        anchors { top: bar.bottom; bottom: parent.bottom; left: side.right; right: parent.right }
        visible: side.visible

        AppText {
            id: count

            anchors.top: parent.top
            x: results.leftMargin + 4
            height: visible ? 32 : 0
            visible: results.visible && results.count > 0
            text: `共找到 ${results.count} 个结果`
            color: Theme.onSurfaceVariant
            verticalAlignment: Text.AlignVCenter
        }
        PagedListView {
            id: results

            anchors { top: count.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
            sideMargin: 12
            visible: page.keyword !== "" && field.text !== ""
            bottomMargin: 24
            spacing: 8
            pages: page.results
            emptyIcon: "search_off"
            emptyTitle: "没有找到相关结果"
            emptyMessage: "换一个搜索源试试"
            errorTitle: "搜索失败"
            loadingView: Item {
                Column {
                    anchors.centerIn: parent
                    spacing: 16

                    LoadingSpinner {
                        anchors.horizontalCenter: parent.horizontalCenter
                        size: 50
                    }
                    AppText {
                        text: `正在搜索 "${page.keyword}"...`
                        color: Theme.onSurfaceVariant
                    }
                }
            }
            delegate: SearchResultCard {
                required property int index

                width: results.rowWidth
                onClicked: page.openResult(index)
            }
        }
        ScrollingBody {
            id: start

            visible: !results.visible
            sideMargin: 16
            spacing: 24

            RecentWordsView {
                width: parent.width
                recent: page.recent
                clearLabel: "清除"
                clear: () => page.clearHistory()
                onChosen: word => view.searchFor(word)
            }
            HotSearchCard {
                width: parent.width
                hotSearches: page.hotSearches
                onChosen: word => view.searchFor(word)
            }
        }
    }
    EmptyStateView {
        anchors { top: bar.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        visible: !page.isLoadingSources && !view.hasEngines
        iconName: "search_off"
        title: "暂无搜索源"
        message: "请点击右上角按钮添加搜索源"

        TonalButton {
            text: "管理订阅源"
            onClicked: Navigator.show("SubscriptionSourcesPage")
        }
        TextButton {
            iconName: "school"
            text: "不会添加？查看教程"
            onClicked: page.openHelp()
        }
    }
    Loader {
        anchors.fill: parent
        active: page.isTourShown
        sourceComponent: SearchPageTour {
            target: rail
            onEnded: {
                page.markGuideShown()
                field.forceActiveFocus()
            }
        }
    }
}

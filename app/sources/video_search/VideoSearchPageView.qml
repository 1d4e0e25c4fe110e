import QtQuick
import QtQuick.Layouts
import Kivora.NetdiskPages
import Kivora.Ui
import Kivora.VideoSearch

/// One word, searched for everywhere at once.
AppPage {
    id: view

    property string keyword
    readonly property bool hasSearched: page.keyword !== ""
    readonly property bool hasTabs: hasSearched && page.hasRules && page.hasShares

    function searchFor(word: string): void {
        field.text = word.trim()
        field.search()
    }

    title: "搜索"
    hasBar: false
    scroller: !hasSearched ? before : page.tab === VideoSearchPage.Rules ? rules.view : shares
    Component.onCompleted: if (keyword.trim() !== "") searchFor(keyword)
    // The page goes to the shares by itself when only they have something to show; the keys go along.
    onScrollerChanged: if (hasSearched && !field.activeFocus && !tabs.activeFocus) scroller.forceActiveFocus()

    VideoSearchPage { id: page }

    IconButton {
        id: backButton

        anchors { left: parent.left; leftMargin: 8; verticalCenter: bar.verticalCenter }
        visible: view.route
        iconName: "arrow_back"
        text: "返回"
        onClicked: view.route.back()
    }
    RowLayout {
        id: bar

        // Over the results where there is room for it.
        x: Math.max(56, (parent.width - Columns.lists) / 2)
        y: DesktopWindow.topInset
        width: Math.min(parent.width - 8 - x, Columns.lists)
        height: 64
        spacing: 4

        SearchField {
            id: field

            Layout.fillWidth: true
            focus: view.keyword.trim() === ""
            placeholderText: "搜番剧、剧集、网盘资源"
            onSearched: {
                text = text.trim()
                page.search(text)
                if (text !== "")
                    view.scroller.forceActiveFocus()
            }
        }
        IconButton {
            iconName: "search"
            text: "搜索"
            enabled: field.text.trim() !== ""
            onClicked: field.search()
        }
    }
    AppTabBar {
        id: tabs

        anchors { top: bar.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.lists)
        height: view.hasTabs ? implicitHeight : 0
        visible: view.hasTabs
        currentIndex: page.tab
        onCurrentIndexChanged: if (visible) page.tab = currentIndex

        AppTabButton { text: page.rules.count > 0 ? `动漫 ${page.rules.count}` : "动漫" }
        AppTabButton { text: page.shares.total > 0 ? `网盘 ${page.shares.total}` : "网盘" }
    }
    Item {
        id: place

        anchors { top: tabs.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }

        ScrollingBody {
            id: before

            visible: !view.hasSearched && page.recent.words.length > 0
            sideMargin: 16

            RecentWordsView {
                width: parent.width
                recent: page.recent
                onChosen: word => view.searchFor(word)
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: !view.hasSearched && page.recent.words.length === 0
            iconName: "history"
            title: "暂无搜索历史"
        }
        RuleResultList {
            id: rules

            anchors.fill: parent
            visible: view.hasSearched && page.hasRules && page.tab === VideoSearchPage.Rules
            found: page.rules
            keyword: page.keyword
        }
        ResultSortBar {
            id: order

            anchors.horizontalCenter: parent.horizontalCenter
            width: shares.rowWidth
            height: visible ? implicitHeight : 0
            visible: shares.visible
            selected: page.shares.sort
            count: page.shares.total
            onChosen: sort => page.startSearch(sort)
        }
        PagedListView {
            id: shares

            anchors { top: order.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
            visible: view.hasSearched && page.hasShares && page.tab === VideoSearchPage.Shares
            spacing: 0
            pages: page.shares.list
            canRefresh: false
            loadingView: SkeletonList {}
            errorTitle: "网盘搜索"
            emptyIcon: "search_off"
            emptyTitle: `网盘里没有找到「${page.keyword}」`
            delegate: PanSearchResultTile {
                required property int index

                width: shares.rowWidth
                keyword: page.keyword
                onClicked: page.shares.open(index)
                onActionsAsked: page.shares.showActions(index)
            }
        }
    }
}

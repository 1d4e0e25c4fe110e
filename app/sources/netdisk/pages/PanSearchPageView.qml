import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

AppPage {
    id: view

    title: "网盘搜索"
    scroller: hasSearched ? results : before

    readonly property bool hasSearched: page.found.keyword !== ""

    PanSearchPage { id: page }

    SearchField {
        id: field

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.lists) - 32
        focus: true
        placeholderText: "搜索夸克网盘资源"
        onSearched: {
            if (text.trim() === "")
                return
            results.forceActiveFocus()
            page.search(text)
        }
    }
    ResultSortBar {
        id: order

        anchors { top: field.bottom; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: results.rowWidth
        height: visible ? implicitHeight : 0
        visible: view.hasSearched && results.count > 0
        selected: page.found.sort
        count: page.found.total
        onChosen: sort => page.sortBy(sort, field.text)
    }
    PagedListView {
        id: results

        anchors { top: order.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        visible: view.hasSearched
        spacing: 0
        pages: page.found.list
        canRefresh: false
        loadingView: SkeletonList {}
        errorTitle: "搜索失败"
        retryLabel: "重新搜索"
        emptyIcon: "search_off"
        emptyTitle: `没有找到「${page.found.keyword}」`
        emptyMessage: "换个更短的关键词试试，比如只留片名"
        delegate: PanSearchResultTile {
            required property int index

            width: results.rowWidth
            keyword: page.found.keyword
            onClicked: page.found.open(index)
            onActionsAsked: page.found.showActions(index)
        }
    }
    Item {
        anchors { top: field.bottom; topMargin: 8; bottom: parent.bottom; left: parent.left; right: parent.right }
        visible: !view.hasSearched

        ScrollingBody {
            id: before

            visible: page.recent.words.length > 0
            sideMargin: 16

            RecentWordsView {
                width: parent.width
                recent: page.recent
                onChosen: word => {
                    field.text = word
                    field.search()
                }
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: page.recent.words.length === 0
            iconName: "search"
            title: "搜什么都行"
            message: "输入片名、剧名或歌手名开始搜索"
        }
    }
}

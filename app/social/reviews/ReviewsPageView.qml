import QtQuick
import Kivora.Reviews
import Kivora.Ui

/// Everybody's reviews.
AppPage {
    id: view

    readonly property bool isFriendsOnly: page.filterMode === "friendsOnly"
    /// Unlike `visible` also true below another page: the list would come back from there at another place.
    readonly property bool hasFilter: list.count > 0 || page.reviews.isAtEnd

    title: "影评"
    scroller: list

    ReviewsPage { id: page }

    SegmentedChoiceBar {
        id: filter

        x: list.leftMargin
        y: 8
        width: list.rowWidth
        visible: view.hasFilter
        options: ["all", "friendsOnly"]
        labelOf: mode => mode === "all" ? "全部" : "朋友圈"
        selected: page.filterMode
        onChosen: mode => page.filterMode = mode
    }
    PagedListView {
        id: list

        anchors { fill: parent; topMargin: view.hasFilter ? filter.y + filter.height + 8 : 0 }
        sideMargin: 16
        pages: page.reviews
        focus: true
        spacing: 12
        emptyIcon: "rate_review"
        emptyTitle: view.isFriendsOnly ? "暂无非公开影评" : "暂无影评"
        emptyMessage: view.isFriendsOnly ? "当前筛选下没有非公开影评" : "发布第一条影评，分享你的观影感受"
        loadingView: SkeletonList {}
        header: Item {
            // Of one height from the start: what grows later would lie above the first card.
            width: list.rowWidth
            height: 28
            visible: list.count > 0

            AppText {
                text: `${list.count} 条影评`
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }
        // The last card is not covered by the button.
        bottomMargin: 100
        delegate: ReviewCardView {
            width: list.rowWidth
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 24 }
        visible: view.hasFilter
        height: 56
        radius: 16
        iconName: "edit"
        text: "写影评"
        onClicked: page.openComposer()

        SoftShadow { radius: 16; z: -1 }
    }
}

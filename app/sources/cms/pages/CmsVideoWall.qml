import QtQuick
import Kivora.CmsPages
import Kivora.Ui

/// The categories of a source, and the posters of the selected one.
Item {
    id: wall

    required property CmsSourcePage browser
    readonly property alias scroller: grid.view

    ChoiceRail {
        id: rail

        width: 90
        height: parent.height
        focus: true
        names: wall.browser.categories
        selected: wall.browser.selectedCategory
        onChosen: index => wall.browser.selectCategory(index)
    }
    PagedGridView {
        id: grid

        anchors { left: rail.right; right: parent.right; top: parent.top; bottom: parent.bottom }
        pages: wall.browser.videos
        onPagesChanged: Qt.callLater(view.positionViewAtBeginning)
        // Two beside each other at least.
        minimumTileWidth: Math.min(168, (width - 3 * spacing) / 2)
        maximumColumns: 6
        spacing: 12
        padding: 12
        canRefresh: false
        // The last row can be scrolled above the page's button.
        view.bottomMargin: 88
        emptyIcon: "movie"
        emptyTitle: "暂无内容"
        delegate: PosterCard {
            required property var item
            required property int index

            width: GridView.view.tileWidth
            title: item.title
            subtitle: item.remarks
            cover: item.cover
            onClicked: wall.browser.openVideo(index)
        }
    }
    // The whole source, since its categories may be others by now.
    RefreshArea {
        anchors.fill: grid
        flickable: grid.view
        isRefreshing: wall.browser.isRefreshing || wall.browser.videos.isLoading && grid.view.count > 0 && grid.view.atYBeginning
        onRefreshed: wall.browser.refresh()
    }
}

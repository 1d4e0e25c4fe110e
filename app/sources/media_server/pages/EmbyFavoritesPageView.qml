import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// What the person likes on the media server.
AppPage {
    id: view

    readonly property bool isEmpty: !movies.visible && !series.visible

    title: "我的收藏"

    ScrollingBody {
        id: body

        sideMargin: 16
        maximumWidth: Columns.posters
        spacing: 24

        FavoriteSection {
            id: movies
            width: parent.width
            title: "电影"
            total: page.moviesTotal
            pages: page.movies
            scroller: body
            onChosen: card => page.open(card)
        }
        FavoriteSection {
            id: series
            width: parent.width
            title: "剧集"
            total: page.seriesTotal
            pages: page.series
            scroller: body
            onChosen: card => page.open(card)
        }
    }
    EmbyFavoritesPage { id: page }
    EmptyStateView {
        anchors.fill: parent
        visible: view.isEmpty
        iconName: "favorite_border"
        title: "暂无收藏"
        message: "去首页添加一些收藏吧"
    }
    RefreshArea {
        anchors.fill: parent
        flickable: body
        isRefreshing: (page.movies.isLoading || page.series.isLoading) && page.movies.count + page.series.count > 0
                      && body.atYBeginning
        onRefreshed: page.refreshAll()
    }
}

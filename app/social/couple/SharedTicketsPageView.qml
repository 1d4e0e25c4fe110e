import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// What two people share, as tickets: their favourites, or the films that they watched together.
AppPage {
    id: view

    required property bool listsMovies

    title: listsMovies ? "一起看过的电影" : "共同收藏"
    scroller: list

    SharedTicketsPage {
        id: page

        listsMovies: view.listsMovies
    }

    PagedListView {
        id: list

        anchors.fill: parent
        focus: true
        sideMargin: 16
        pages: page.tickets
        hasRefreshButton: false
        spacing: 14
        bottomMargin: 24
        emptyIcon: view.listsMovies ? "movie" : "favorite"
        emptyTitle: view.listsMovies ? "还没有一起看过电影" : "还没有共同收藏"
        emptyMessage: view.listsMovies ? "邀请TA一起观看电影吧！" : "和 TA 一起收藏喜欢的影片吧"
        header: ListHead {
            rows: list

            SharedTicketsHeader {
                width: parent.width
                shared: page
            }
        }
        delegate: SharedTicketRow {
            width: list.rowWidth
            isMovie: view.listsMovies
        }
    }
}

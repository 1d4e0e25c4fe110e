import QtQuick
import Kivora.Ui

/// A PagedList as a grid with as many columns as fit; all that PagedListView says about its states holds here:
///
///     PagedGridView {
///         pages: page.films
///         minimumTileWidth: 132
///         delegate: PosterCard {
///             required property var item
///             width: GridView.view.tileWidth
///             title: item.name
///             cover: item.poster
///         }
///     }
AdaptiveGrid {
    id: grid

    required property PagedListModel pages
    property alias emptyIcon: states.emptyIcon
    property alias emptyTitle: states.emptyTitle
    property alias emptyMessage: states.emptyMessage
    property alias errorIcon: states.errorIcon
    property alias endText: states.endText
    property alias loadingView: states.loadingView
    property alias canRefresh: states.canRefresh
    property alias hasRefreshButton: states.hasRefreshButton

    minimumTileWidth: 132
    // The room of a PosterCard.
    tileAspectRatio: 2 / 3
    tileExtraHeight: 48
    spacing: 16
    padding: 16
    maximumColumns: 12
    model: pages
    view.footer: states.footer

    PagedStates {
        id: states

        anchors.fill: parent
        view: grid.view
        pages: grid.pages
    }
}

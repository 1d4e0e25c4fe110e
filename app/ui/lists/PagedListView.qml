import QtQuick
import Kivora.Ui

/// Shows a PagedList with all that belongs to it: loading, nothing there, an error with a retry, and the
/// same at the end of the list for further pages. A delegate has `required property var item`.
///
///     PagedListView {
///         pages: page.favourites
///         emptyTitle: "暂无收藏"
///         delegate: SegmentedListItem { … }
///     }
///
/// A page with a refresh button of its own sets `hasRefreshButton: false`.
AppListView {
    id: list

    required property PagedListModel pages
    property alias emptyIcon: states.emptyIcon
    property alias emptyTitle: states.emptyTitle
    property alias emptyMessage: states.emptyMessage
    property alias emptyView: states.emptyView
    property alias errorTitle: states.errorTitle
    property alias retryLabel: states.retryLabel
    property alias loadingView: states.loadingView
    property alias canRefresh: states.canRefresh
    property alias hasRefreshButton: states.hasRefreshButton

    model: pages
    spacing: 4
    footer: states.footer

    PagedStates {
        id: states

        parent: list
        anchors.fill: parent
        view: list
        pages: list.pages
    }
}

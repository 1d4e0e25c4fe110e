import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Shows a PagedList with all that belongs to it: loading, nothing there, an error with a retry, and the
/// same at the end of the list for further pages. A delegate has `required property var item`.
///
///     PagedListView {
///         pages: page.favourites
///         emptyTitle: "暂无收藏"
///         delegate: SegmentedListItem { … }
///     }
ListView {
    id: list

    required property PagedListModel pages
    property string emptyIcon: "inbox"
    property string emptyTitle: AppStrings.text("暂无内容", "Nothing here yet")
    property string emptyMessage
    property bool canRefresh: true
    /// While the first page loads.
    property Component loadingView: Item {
        LoadingSpinner { anchors.centerIn: parent }
    }

    readonly property bool hasError: pages.errorText !== ""

    // Rows that stay after a refresh do not ask for the ones below them.
    function fillView(): void {
        forceLayout()
        if (visible && contentHeight < height)
            pages.loadMore()
    }

    model: pages
    spacing: 4
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    Accessible.role: Accessible.List
    onHeightChanged: Qt.callLater(fillView)
    onVisibleChanged: Qt.callLater(fillView)
    Component.onCompleted: fillView()
    T.ScrollBar.vertical: AppScrollBar {}

    Connections {
        target: list.pages

        function onStateChanged(): void {
            Qt.callLater(list.fillView)
        }
    }

    footer: Item {
        width: list.width
        height: list.count > 0 && (list.pages.isLoading || list.hasError) ? 64 : 0
        visible: height > 0

        ProgressRing {
            anchors.centerIn: parent
            visible: list.pages.isLoading
            size: 24
        }
        TextButton {
            anchors.centerIn: parent
            visible: !list.pages.isLoading
            iconName: "refresh"
            text: AppStrings.text("加载失败，点击重试", "Could not load. Try again")
            onClicked: list.pages.retry()
        }
    }

    Loader {
        parent: list
        anchors.fill: parent
        active: list.count === 0
        sourceComponent: list.hasError ? errorView : list.pages.isAtEnd ? emptyView : list.loadingView
    }
    RefreshArea {
        parent: list
        anchors.fill: parent
        visible: list.canRefresh
        flickable: list
        isRefreshing: list.pages.isLoading && list.count > 0 && list.atYBeginning
        onRefreshed: list.pages.refresh()
    }

    Component {
        id: errorView

        EmptyStateView {
            iconName: "error_outline"
            title: AppStrings.text("加载失败", "Could not load")
            message: list.pages.errorText

            TonalButton {
                iconName: "refresh"
                text: AppStrings.text("重试", "Try again")
                onClicked: list.pages.retry()
            }
        }
    }
    Component {
        id: emptyView

        EmptyStateView {
            iconName: list.emptyIcon
            title: list.emptyTitle
            message: list.emptyMessage
        }
    }
}

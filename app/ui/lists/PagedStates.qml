import QtQuick
import Kivora.Core
import Kivora.Ui

/// What the views of a PagedList share. It lies over the view, asks for pages until the view is full, and says
/// what there is to say while there are no rows. PagedListView and PagedGridView bring it along.
Item {
    id: states

    /// A ListView or a GridView.
    required property var view
    required property PagedListModel pages
    property string emptyIcon: "inbox"
    property string emptyTitle: AppStrings.text("暂无内容", "Nothing here yet")
    property string emptyMessage
    property bool canRefresh: true
    property alias hasRefreshButton: refresher.hasButton
    /// While the first page loads.
    property Component loadingView: Item {
        LoadingSpinner { anchors.centerIn: parent }
    }
    /// For the end of the rows: further pages on their way, or a way to ask for them again.
    readonly property Component footer: Item {
        width: states.width
        height: states.view.count > 0 && (states.pages.isLoading || states.hasError) ? 64 : 0
        visible: height > 0

        ProgressRing {
            anchors.centerIn: parent
            visible: states.pages.isLoading
            size: 24
        }
        TextButton {
            anchors.centerIn: parent
            visible: !states.pages.isLoading
            iconName: "refresh"
            text: AppStrings.text("加载失败，点击重试", "Could not load. Try again")
            onClicked: states.pages.retry()
        }
    }

    readonly property bool hasError: pages.errorText !== ""

    // Rows that stay after a refresh do not ask for the ones below them.
    function fillView(): void {
        view.forceLayout()
        if (visible && view.contentHeight < view.height)
            pages.loadMore()
    }

    onHeightChanged: Qt.callLater(fillView)
    onVisibleChanged: Qt.callLater(fillView)
    Component.onCompleted: fillView()

    Connections {
        target: states.pages

        function onStateChanged(): void {
            Qt.callLater(states.fillView)
        }
        function onRefreshFailed(errorText: string): void {
            if (states.visible)
                Notices.showErrorToast(errorText)
        }
    }
    Loader {
        anchors.fill: parent
        active: states.view.count === 0
        sourceComponent: states.hasError ? errorView : states.pages.isAtEnd ? emptyView : states.loadingView
    }
    RefreshArea {
        id: refresher

        anchors.fill: parent
        visible: states.canRefresh
        flickable: states.view
        isRefreshing: states.pages.isLoading && states.view.count > 0 && states.view.atYBeginning
        onRefreshed: states.pages.refresh()
    }

    Component {
        id: errorView

        EmptyStateView {
            iconName: "error_outline"
            title: AppStrings.text("加载失败", "Could not load")
            message: states.pages.errorText

            TonalButton {
                iconName: "refresh"
                text: AppStrings.text("重试", "Try again")
                onClicked: states.pages.retry()
            }
        }
    }
    Component {
        id: emptyView

        EmptyStateView {
            iconName: states.emptyIcon
            title: states.emptyTitle
            message: states.emptyMessage
        }
    }
}

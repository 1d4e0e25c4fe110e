import QtQuick
import Kivora.Core
import Kivora.Ui

/// What the views of a PagedList share. It lies over the view, asks for pages until the view is full, and says
/// what there is to say while there are no rows. PagedListView and PagedGridView bring it along.
Item {
    id: root

    /// A ListView or a GridView.
    required property var view
    required property PagedListModel pages
    property string emptyIcon: "inbox"
    property string emptyTitle: AppStrings.text("暂无内容", "Nothing here yet")
    property string emptyMessage
    property string errorIcon: "error_outline"
    property string errorTitle: AppStrings.textBeside(pages.errorText, "加载失败", "Could not load")
    property string retryLabel: AppStrings.textBeside(pages.errorText, "重试", "Try again")
    /// Below the last row; empty for lists whose end is plain to see.
    property string endText
    property bool canRefresh: true
    property alias hasRefreshButton: refresher.hasButton
    /// While the first page loads.
    property Component loadingView: Item {
        LoadingSpinner { anchors.centerIn: parent }
    }
    /// When there is nothing to list; one of its own can also offer to begin.
    property Component emptyView: EmptyStateView {
        iconName: root.emptyIcon
        title: root.emptyTitle
        message: root.emptyMessage
    }
    /// For the end of the rows: further pages on their way, or a way to ask for them again.
    readonly property Component footer: Item {
        readonly property bool hasEnded: root.endText !== "" && root.pages.isAtEnd

        width: root.view.rowWidth ?? root.view.width
        height: root.pages.count > 0 && (root.pages.isLoading || root.hasError || hasEnded) ? 64 : 0
        visible: height > 0

        ProgressRing {
            anchors.centerIn: parent
            visible: root.pages.isLoading
            size: 24
        }
        TextButton {
            anchors.centerIn: parent
            visible: !root.pages.isLoading && root.hasError
            iconName: "refresh"
            text: AppStrings.textBeside(root.pages.errorText, "加载失败，点击重试", "Could not load. Try again")
            onClicked: root.pages.retry()
        }
        AppText {
            anchors.centerIn: parent
            visible: !root.pages.isLoading && !root.hasError
            text: root.endText
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
    }

    readonly property bool hasError: pages.errorText !== ""
    property bool isGoing: false
    /// What stands at the upper edge while the rows come into another order, and how far it is scrolled past.
    property string topKey
    property real topOffset: 0

    // Rows that stay after a refresh do not ask for the ones below them.
    function fillView(): void {
        // What was put off until later comes even when the page has closed, and laying out such a list crashes.
        if (isGoing)
            return
        view.forceLayout()
        if (visible && view.contentHeight < view.height)
            pages.loadMore()
    }

    onHeightChanged: Qt.callLater(fillView)
    onVisibleChanged: Qt.callLater(fillView)
    Component.onCompleted: fillView()
    Component.onDestruction: isGoing = true

    Connections {
        target: root.pages

        function onStateChanged(): void {
            Qt.callLater(root.fillView)
        }
        function onAboutToReorder(): void {
            const row = root.view.atYBeginning ? -1
                      : root.view.indexAt(1, root.view.contentY + (root.view.spacing ?? 0))
            root.topKey = root.pages.keyAt(row)
            root.topOffset = row < 0 ? 0 : root.view.contentY - root.view.itemAtIndex(row).y
        }
        function onReordered(): void {
            root.view.forceLayout()
            const row = root.topKey ? root.pages.rowOf(root.topKey) : -1
            root.view.positionViewAtIndex(Math.max(0, row), ListView.Beginning)
            if (row >= 0)
                root.view.contentY += root.topOffset
            root.view.returnToBounds()
        }
        function onRefreshFailed(errorText: string): void {
            if (root.visible)
                Notices.showErrorToast(errorText)
        }
    }
    Loader {
        readonly property bool isLoading: !root.hasError && !root.pages.isAtEnd
        // What stands for the rows stands where they will be.
        readonly property real sideMargin: isLoading ? root.view.leftMargin : 0

        anchors { fill: parent; leftMargin: sideMargin; rightMargin: sideMargin }
        active: root.view.count === 0
        sourceComponent: isLoading ? root.loadingView : root.hasError ? errorView : root.emptyView
    }
    RefreshArea {
        id: refresher

        anchors.fill: parent
        visible: root.canRefresh
        flickable: root.view
        isRefreshing: root.pages.isLoading && root.view.count > 0 && root.view.atYBeginning
        onRefreshed: root.pages.refresh()
    }

    Component {
        id: errorView

        LoadErrorView {
            iconName: root.errorIcon
            errorTitle: root.errorTitle
            errorText: root.pages.errorText
            retryLabel: root.retryLabel
            onRetried: root.pages.retry()
        }
    }
}

import QtQuick
import Kivora.Core
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Every video of the drive in one list, or on a wall where there is room.
AppPage {
    id: view

    readonly property QuarkVideoLibraryPage screen: page

    function fill(): void {
        if (list.contentY + list.height >= list.originY + list.contentHeight - 400)
            page.loadMore()
    }

    title: "全部视频"
    scroller: list
    actions: IconButton {
        iconName: "search"
        text: "搜索"
        onClicked: Navigator.show("QuarkDriveSearchPage")
    }

    QuarkVideoLibraryPage {
        id: page

        isWall: list.width >= 900
        onRestarted: list.positionViewAtBeginning()
        onChanged: Qt.callLater(view.fill)
    }
    DriveList {
        id: list

        anchors.fill: parent
        visible: page.problem === ""
        focus: true
        rows: page.rows
        hasMenu: true
        onContentYChanged: view.fill()
        onHeightChanged: view.fill()
        // The list learns only later how little is left of it.
        onContentHeightChanged: Qt.callLater(view.fill)
        onOpened: entry => page.play(entry)
        onMenuRequested: entry => page.showActions(entry)
        header: LibraryFilterRow {
            width: list.width
            page: view.screen
        }
        footer: Item {
            width: list.width
            height: 72

            ProgressRing {
                anchors.centerIn: parent
                visible: page.isLoadingMore
                size: 22
            }
            Row {
                anchors.centerIn: parent
                visible: !page.isLoadingMore && !page.isLoading
                spacing: 12

                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: page.footer
                    color: Theme.onSurfaceVariant
                }
                TonalButton {
                    visible: page.hasPaused
                    text: "继续找"
                    onClicked: page.lookFurther()
                }
            }
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isLoading && list.count === 0 && !page.isWall
    }
    QuarkSkeletonGrid {
        anchors { fill: list; margins: list.sideMargin; topMargin: (list.headerItem?.height ?? 0) + 8 }
        visible: page.isLoading && list.count === 0 && page.isWall
        columns: list.posterColumns
        count: 4 * columns
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: 64 }
        visible: page.emptyText !== "" && page.problem === ""
        iconName: "video_library"
        title: page.emptyText
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.problem !== ""
        iconName: "error_outline"
        title: page.problem

        TonalButton {
            text: "重试"
            onClicked: page.reload()
        }
    }
    RefreshArea {
        anchors.fill: list
        flickable: list
        isRefreshing: page.isLoading && list.count > 0
        onRefreshed: page.reload()
    }
}

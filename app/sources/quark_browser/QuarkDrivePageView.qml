import QtQuick
import Kivora.Core
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// One's own cloud drive. A wide window has the folders of its root beside it, a wider one also what lies in a
/// folder before one goes there.
AppPage {
    id: view

    property string folderId: "0"
    property var previewed: null

    readonly property QuarkDrivePage screen: page
    readonly property DriveFolder folder: page.folder
    readonly property bool isWide: width >= 900
    readonly property bool hasPreview: width >= 1100 && previewed !== null && !chosen.isActive

    /// A folder of a collection is shown beside the list first, and opens when it is pressed again.
    function open(entry: var): void {
        if (chosen.isActive) {
            if (entry.isPlayable)
                chosen.toggle(entry.fid)
        } else if (entry.isFolder && folder.isLibrary && width >= 1100 && previewed?.fid !== entry.fid) {
            previewed = entry
        } else if (folder.areVersions && entry.isPlayable) {
            folder.chooseVersion(entry.fid)
        } else {
            page.open(entry)
        }
    }
    function showMenuOf(entry: var): void {
        if (chosen.isActive)
            return
        if (entry.isFolder)
            page.showFolderActions(entry)
        else
            chosen.choose(entry.isPlayable ? [entry.fid] : [])
    }

    scroller: list
    hasWayOut: true
    actions: [
        IconButton {
            visible: !view.folder.isRoot
            iconName: "search"
            text: "搜索"
            onClicked: view.search()
        },
        MenuButton {
            popup: AppMenu {
                MenuOptionItem {
                    text: "全部视频"
                    iconName: "video_library"
                    onTriggered: Navigator.show("QuarkVideoLibraryPage")
                }
                MenuOptionItem {
                    text: "解析分享"
                    iconName: "link"
                    visible: Navigator.knows("NetdiskParsePage")
                    height: visible ? implicitHeight : 0
                    onTriggered: Navigator.show("NetdiskParsePage")
                }
                MenuOptionItem {
                    text: "账号信息"
                    iconName: "account_circle"
                    onTriggered: page.showAccount(view.isWide)
                }
            }
        }
    ]
    selectionBar: SelectionBar {
        selection: chosen
        title: "已选 " + chosen.count + " 个视频"
        allText: "全选视频"
        closeText: "取消"
        all: chosen.isActive ? view.folder.videoIds : []
    }

    function search(): void {
        Navigator.show("QuarkDriveSearchPage", { scopeId: folder.id, scopeName: folder.path[folder.path.length - 1] })
    }

    // It is opened with the name of the folder; others follow.
    Component.onCompleted: title = Qt.binding(() => folder.title)

    Selection { id: chosen }
    Binding {
        target: view.route
        when: view.route !== null
        property: "holdsBack"
        value: !view.folder.isRoot || chosen.isActive
    }
    Connections {
        target: view.route
        function onBackRequested(): void {
            if (chosen.isActive)
                chosen.end()
            else
                view.folder.goUp()
        }
    }
    QuarkDrivePage {
        id: page

        folderId: view.folderId
        title: view.title
        isSelecting: chosen.isActive
        onSelectionEnded: chosen.end()
        onWatched: (list.headerItem as DriveListHead)?.reload()
        onCloseRequested: view.route.close()
    }
    Connections {
        target: view.folder
        function onMoved(): void {
            view.previewed = null
            list.positionViewAtBeginning()
        }
        function onReturned(row: int): void {
            list.currentIndex = row
            list.positionViewAtIndex(row, ListView.Contain)
        }
    }

    Loader {
        id: side

        width: active ? 248 : 0
        height: parent.height
        active: view.isWide
        sourceComponent: QuarkDriveSidePanel { folder: view.folder }
    }
    Divider {
        id: sideEdge
        x: side.width
        visible: side.active
        isVertical: true
        height: parent.height
    }
    Item {
        id: column

        anchors { left: side.right; right: preview.left; top: parent.top; bottom: bar.top }

        PathBar {
            id: pathBar

            x: 8
            width: parent.width - 16
            height: visible ? implicitHeight : 0
            visible: !view.folder.isRoot && !chosen.isActive
            names: view.folder.path
            isShort: true
            onOpened: index => view.folder.goTo(index)
        }
        AppText {
            id: hint

            x: 16
            height: visible ? 40 : 0
            visible: chosen.isActive
            verticalAlignment: Text.AlignVCenter
            text: "仅可选视频，其他文件已置灰"
            color: Theme.onSurfaceVariant
        }
        DriveList {
            id: list

            anchors { top: chosen.isActive ? hint.bottom : pathBar.bottom; left: parent.left; right: parent.right }
            height: parent.height - y
            // An empty one can be pulled down, too.
            visible: view.folder.problem === ""
            clip: true
            focus: true
            rows: view.folder.rows
            selection: chosen
            hasMenu: true
            highlighted: view.folder.isLibrary ? view.previewed?.fid ?? "" : view.folder.head.focus.fid
            recommended: view.folder.areVersions ? view.folder.head.cover.fid : ""
            endMargin: 96
            onOpened: entry => view.open(entry)
            onMenuRequested: entry => view.showMenuOf(entry)
            sectionEnd: IconButton {
                readonly property string section: (parent as Loader)?.section ?? ""

                visible: view.folder.isLibrary && section === "文件夹" && !chosen.isActive
                iconName: page.isWall ? "view_list" : "grid_view"
                text: page.isWall ? "列表" : "海报墙"
                onClicked: page.isWall = !page.isWall
            }
            header: DriveListHead {
                width: list.width
                page: view.screen
                selection: chosen
                hasRail: view.isWide
                onSearchRequested: view.search()
            }
        }
        LoadingSpinner {
            anchors.centerIn: parent
            visible: view.folder.isLoading && view.folder.isEmpty && !posters.visible
        }
        QuarkSkeletonGrid {
            id: posters

            anchors { fill: list; margins: list.sideMargin; topMargin: (list.headerItem?.height ?? 0) + 8 }
            visible: view.folder.isLoading && view.folder.isEmpty && view.folder.isLibrary && page.isWall
            columns: list.posterColumns
            count: 4 * columns
        }
        EmptyStateView {
            anchors.fill: parent
            visible: view.folder.problem !== ""
            iconName: "cloud_off"
            title: "加载失败"
            message: view.folder.problem

            FilledButton {
                text: "重试"
                onClicked: page.refresh()
            }
            TonalButton {
                text: "重新登录"
                onClicked: page.signIn()
            }
        }
        EmptyStateView {
            id: emptyView

            anchors { fill: parent; topMargin: 56 }
            visible: view.folder.isEmpty && !view.folder.isLoading && view.folder.problem === ""
            iconName: "folder_open"
            title: "此文件夹为空"
            message: "下拉可刷新，右下角可解析分享链接"
        }
        FilledButton {
            anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
            visible: emptyView.visible && Navigator.knows("NetdiskParsePage")
            implicitHeight: 52
            iconName: "link"
            text: "解析分享"
            onClicked: Navigator.show("NetdiskParsePage")
        }
        RefreshArea {
            anchors.fill: list
            flickable: list
            isRefreshing: view.folder.isLoading && !view.folder.isEmpty
            onRefreshed: page.refresh()
        }
    }
    Loader {
        id: preview

        anchors.right: parent.right
        width: active ? 360 : 0
        height: parent.height
        active: view.hasPreview
        sourceComponent: QuarkFolderPreviewPanel {
            folder: view.previewed
            onCloseRequested: {
                view.previewed = null
                list.forceActiveFocus()
            }
            onFolderOpened: page.open(folder)
            onChildOpened: child => view.folder.enterThrough(folder, child)
            onPlayed: video => page.playElsewhere(video)
            onRoomWanted: (videos, name) => page.createRoomOf(videos, name)
            onAppendWanted: videos => page.appendAll(videos)
        }
    }
    Divider {
        anchors.right: preview.left
        visible: preview.active
        isVertical: true
        height: parent.height
    }
    DriveSelectionActions {
        id: bar

        anchors { left: side.right; right: parent.right; bottom: parent.bottom }
        visible: chosen.isActive
        page: page
        selection: chosen
    }
}

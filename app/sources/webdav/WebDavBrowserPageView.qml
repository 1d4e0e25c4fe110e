import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui
import Kivora.Webdav

/// The folders of the person's WebDAV server.
AppPage {
    id: view

    readonly property bool isInFolder: page.state === WebDavBrowserPage.Folder

    title: page.isSearching ? "" : "WebDAV"
    scroller: list
    actions: [
        SearchField {
            anchors.verticalCenter: parent?.verticalCenter
            width: Math.min(480, view.width - 128)
            visible: page.isSearching
            placeholderText: "搜索文件..."
            onFilterChanged: {
                page.search(filter)
                list.positionViewAtBeginning()
            }
            onVisibleChanged: {
                clear()
                if (visible)
                    forceActiveFocus()
            }
        },
        IconButton {
            anchors.verticalCenter: parent?.verticalCenter
            visible: view.isInFolder
            iconName: page.isSearching ? "close" : "search"
            text: page.isSearching ? "取消搜索" : "搜索文件"
            onClicked: page.setSearching(!page.isSearching)
        },
        IconButton {
            visible: page.state === WebDavBrowserPage.NoServer
            iconName: "manage_accounts"
            text: "账号管理"
            onClicked: page.openAccounts()
        },
        MenuButton {
            visible: page.state !== WebDavBrowserPage.NoServer && !page.isSearching
            text: "更多选项"
            popup: AppMenu {
                MenuOptionItem {
                    text: "强制刷新"
                    iconName: "refresh"
                    onTriggered: page.refresh()
                }
                MenuOptionItem {
                    text: "为当前文件夹创建房间"
                    iconName: "add_home"
                    enabled: view.isInFolder
                    onTriggered: page.createRoomFromCurrentFolder()
                }
                MenuOptionItem {
                    text: "清除缓存"
                    iconName: "delete_sweep"
                    onTriggered: page.clearCache()
                }
                MenuOptionItem {
                    text: "账号管理"
                    iconName: "manage_accounts"
                    onTriggered: page.openAccounts()
                }
            }
        }
    ]

    WebDavBrowserPage {
        id: page

        onFolderShown: row => {
            list.positionViewAtBeginning()
            if (row >= 0)
                list.positionViewAtIndex(row, ListView.Contain)
            if (view.activeFocus)
                (list.itemAtIndex(row) ?? list).forceActiveFocus()
            else
                list.focus = true
        }
    }

    // "Back" leads out of the search, then folder by folder to the root.
    Binding {
        target: view.route
        property: "holdsBack"
        value: page.isSearching || page.crumbs.length > 1
    }
    Connections {
        target: view.route
        function onBackRequested() {
            if (page.isSearching)
                page.setSearching(false)
            else
                page.goUp()
        }
    }

    PathBar {
        id: path

        x: list.leftMargin
        width: list.rowWidth
        visible: page.state !== WebDavBrowserPage.NoServer
        names: page.crumbs
        onOpened: index => page.openCrumb(index)
    }
    AppListView {
        id: list

        anchors { top: path.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 8
        visible: view.isInFolder && page.files.count > 0
        enabled: !page.isOpening
        opacity: page.isOpening ? 0.4 : 1
        focus: true
        reuseItems: true
        bottomMargin: 24
        boundsBehavior: Flickable.DragOverBounds
        model: page.files

        header: TileInk {
            width: list.rowWidth
            // Not by "visible": below another page nothing is, and the list would come back further down.
            height: page.crumbs.length > 1 ? implicitHeight : 0
            visible: page.crumbs.length > 1
            radius: 16
            horizontalPadding: 12
            verticalPadding: 10
            text: "返回上级目录"
            onClicked: page.goUp()

            RowLayout {
                spacing: 14

                Icon {
                    Layout.preferredWidth: 44
                    horizontalAlignment: Text.AlignHCenter
                    name: "arrow_upward"
                    size: 22
                    color: Theme.primary
                }
                TileText {
                    title: "返回上级目录"
                    subtitle: "上一级文件夹"
                }
                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
        }
        delegate: WebDavFileRow {
            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            canMakeRoom: AuthSession.isSignedIn
            onClicked: page.open(index)
            onRoomRequested: page.createRoomFromFolder(index)
        }
    }
    RefreshArea {
        anchors.fill: list
        visible: view.isInFolder
        // A narrow bar has no room for it beside the search.
        hasButton: !page.isSearching
        flickable: list
        isRefreshing: page.isRefreshing
        onRefreshed: page.refresh()
    }

    Column {
        anchors.centerIn: parent
        visible: page.state === WebDavBrowserPage.Loading || page.isOpening
        spacing: 16

        LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
        AppText {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: !page.isOpening
            text: page.isFirstLoad ? "正在初始化..." : "加载中..."
            color: Theme.onSurfaceVariant
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.state === WebDavBrowserPage.NoServer
        iconName: "cloud"
        title: "欢迎使用WebDAV"
        message: "请先配置WebDAV服务器"

        FilledButton {
            focus: page.state === WebDavBrowserPage.NoServer
            iconName: "cloud_sync"
            text: "连接到WebDAV服务器"
            onClicked: page.connectNewAccount()
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.state === WebDavBrowserPage.Problem
        iconName: page.isConnected ? "error" : "cloud_off"
        title: page.isConnected ? "无法打开文件夹" : "无法连接"
        message: page.errorMessage

        FilledButton {
            focus: page.state === WebDavBrowserPage.Problem
            iconName: "refresh"
            text: "重试"
            onClicked: page.retry()
        }
        TonalButton {
            visible: !page.isConnected
            text: "连接到WebDAV服务器"
            onClicked: page.connectNewAccount()
        }
    }
    EmptyStateView {
        anchors { top: path.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        visible: view.isInFolder && page.files.count === 0
        iconName: page.isSearching ? "search_off" : "folder_open"
        title: page.isSearching ? "没有找到匹配的文件" : "此文件夹为空"

        TonalButton {
            visible: page.isSearching
            text: "清除搜索"
            onClicked: page.setSearching(false)
        }
    }
}

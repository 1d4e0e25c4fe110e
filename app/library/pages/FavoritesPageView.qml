import QtQuick
import Kivora.LibraryPages
import Kivora.Ui

AppPage {
    id: view

    title: page.isSearching ? "" : "我的收藏"
    actions: [
        SearchField {
            anchors.verticalCenter: parent?.verticalCenter
            width: Math.min(480, view.width - 128)
            visible: page.isSearching
            placeholderText: "搜索收藏..."
            onFilterChanged: page.applyFilter(filter)
            onVisibleChanged: {
                clear()
                if (visible)
                    forceActiveFocus()
            }
        },
        IconButton {
            iconName: page.isSearching ? "close" : "search"
            text: page.isSearching ? "取消搜索" : "搜索"
            onClicked: page.toggleSearch()
        },
        IconButton {
            visible: !page.isSearching
            enabled: !page.isSyncing
            iconName: "sync"
            text: "同步收藏"
            onClicked: page.sync()
        }
    ]

    FavoritesPage { id: page }

    // "Back" ends the search before it leaves the page.
    Binding {
        target: view.route
        property: "holdsBack"
        value: page.isSearching
    }
    Connections {
        target: view.route
        function onBackRequested() { page.toggleSearch() }
    }

    CardColumn {
        id: list

        anchors.fill: parent
        visible: !page.isSyncing
        pages: page.favorites
        emptyIcon: page.query === "" ? "favorite_border" : "search_off"
        emptyTitle: page.query === "" ? "还没有收藏" : "没有找到相关收藏"
        emptyMessage: page.query === "" ? "在播放页或观看历史点收藏，喜欢的内容会出现在这里" : "换个关键词试试"

        delegate: SwipeToRemove {
            id: row

            required property var item

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            onRemoveRequested: page.remove(item.key)

            LibraryCard {
                id: card

                width: row.width
                title: row.item.title
                cover: row.item.imageUrl
                label: row.item.label
                detail: row.item.detail
                detailIcon: "bookmark_border"
                meta: row.item.addedText
                actionText: row.item.isRoom ? "进入房间" : "播放"
                onClicked: page.open(row.item.key)
                onActionClicked: page.open(row.item.key)
                onLongPressed: point => menu.openFor(row.item.key, card, point)

                IconButton {
                    id: more

                    iconName: "more_vert"
                    text: "更多"
                    onClicked: menu.openFor(row.item.key, more, Qt.point(0, more.height))
                }
            }
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isSyncing
    }

    AppMenu {
        id: menu

        property string key

        function openFor(key: string, item: Item, point: point): void {
            menu.key = key
            popup(item, point.x, point.y)
        }

        MenuOptionItem {
            text: "删除收藏"
            iconName: "delete"
            isDestructive: true
            onTriggered: page.remove(menu.key)
        }
    }
}

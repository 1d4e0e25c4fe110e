import QtQuick
import Kivora.LibraryPages
import Kivora.Ui

AppPage {
    id: view

    readonly property bool isChoosing: page.isSelecting

    title: isChoosing ? "已选 " + page.selected.length : "观看历史"
    actions: [
        IconButton {
            visible: !page.isSelecting && page.groups.count > 0
            iconName: "checklist"
            text: "选择"
            onClicked: page.startSelection()
        },
        IconButton {
            visible: !page.isSelecting && page.groups.count > 0
            iconName: "delete_sweep"
            text: "清空历史"
            onClicked: page.clear()
        },
        TextButton {
            visible: page.isSelecting
            text: page.isAllSelected ? "取消全选" : "全选"
            onClicked: page.toggleAll()
        },
        IconButton {
            visible: page.isSelecting
            iconName: "close"
            text: "取消选择"
            onClicked: page.exitSelection()
        }
    ]

    WatchHistoryPage { id: page }

    // "Back" ends the selection before it leaves the page.
    Binding {
        target: view.route
        property: "holdsBack"
        value: page.isSelecting
    }
    Connections {
        target: view.route
        function onBackRequested() { page.exitSelection() }
    }

    /// The ground of its badge, and the text on it: rooms, films of a server or a drive, and plain addresses look apart.
    function accentColours(item: var): var {
        if (item.hasExpiringLink)
            return [Theme.errorContainer, Theme.onErrorContainer]
        if (item.tone === "room")
            return [Theme.primaryContainer, Theme.onPrimaryContainer]
        return ["drive", "anime", "server"].includes(item.tone)
               ? [Theme.tertiaryContainer, Theme.onTertiaryContainer] : [Tones.chip, Theme.onSurface]
    }

    CardColumn {
        id: list

        anchors { fill: parent; bottomMargin: bar.visible ? bar.height : 0 }
        pages: page.groups
        emptyIcon: "history"
        emptyTitle: "还没有观看记录"
        emptyMessage: "看过的视频会出现在这里，方便继续观看"

        delegate: SwipeToRemove {
            id: row

            required property var item
            readonly property bool isSelected: page.selected.includes(item.key)
            readonly property var accent: view.accentColours(item)

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            canSwipe: !page.isSelecting
            onRemoveRequested: page.deleteGroup(item.key)

            LibraryCard {
                id: card

                width: row.width
                color: row.isSelected ? Theme.secondaryContainer : Tones.card
                title: row.item.title
                cover: row.item.imageUrl
                placeholderIcon: row.item.icon
                label: row.item.label
                labelGround: row.accent[0]
                labelColour: row.accent[1]
                detail: row.item.progressText
                detailIcon: row.item.sourceType === "room" ? "meeting_room" : "play_circle"
                detailColour: row.item.hasExpiringLink ? Theme.error : Theme.onSurfaceVariant
                meta: row.item.metaText
                hasButtons: !page.isSelecting
                actionText: row.item.sourceType === "room" ? "进入房间" : "继续看"
                onClicked: page.isSelecting ? page.toggleSelection(row.item.key) : page.open(row.item.key)
                onActionClicked: page.open(row.item.key)
                onLongPressed: point => {
                    if (!page.isSelecting)
                        menu.openFor(row.item.key, card, point)
                }

                IconButton {
                    text: row.item.isFavorite ? "取消收藏" : "收藏"
                    onClicked: page.favor(row.item.key)

                    FavoriteHeartIcon {
                        anchors.centerIn: parent
                        isOn: row.item.isFavorite
                    }
                }
            }
            Icon {
                anchors { right: parent.right; bottom: parent.bottom; margins: 16 }
                visible: page.isSelecting
                name: row.isSelected ? "check_circle" : "radio_button_unchecked"
                color: row.isSelected ? Theme.primary : Theme.outline
            }
        }
    }

    Rectangle {
        id: bar

        anchors.bottom: parent.bottom
        width: parent.width
        height: 72
        visible: page.isSelecting
        color: Theme.surfaceContainer

        AppText {
            anchors { left: parent.left; leftMargin: 24; verticalCenter: parent.verticalCenter }
            text: "已选 " + page.selected.length + " 组"
        }
        FilledButton {
            anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
            enabled: page.selected.length > 0
            isDestructive: true
            iconName: "delete"
            text: "删除"
            onClicked: page.deleteSelected()
        }
    }

    AppMenu {
        id: menu

        property string key

        function openFor(key: string, item: Item, point: point): void {
            menu.key = key
            popup(item, point.x, point.y)
        }

        MenuOptionItem {
            text: "选择"
            iconName: "checklist"
            onTriggered: page.toggleSelection(menu.key)
        }
        MenuOptionItem {
            text: "删除"
            iconName: "delete"
            isDestructive: true
            onTriggered: page.deleteGroup(menu.key)
        }
    }
}

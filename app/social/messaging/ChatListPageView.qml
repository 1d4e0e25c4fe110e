import QtQuick
import Kivora.Core
import Kivora.Messaging
import Kivora.Ui

/// Everybody whom the person writes to, the last one first.
AppPage {
    id: view

    title: "消息"
    actions: [
        IconButton {
            iconName: "refresh"
            text: "刷新"
            onClicked: page.refresh()
        },
        MenuButton {
            text: "更多"
            popup: AppMenu {
                MenuOptionItem {
                    text: "刷新列表"
                    iconName: "refresh"
                    onTriggered: page.refresh()
                }
                MenuOptionItem {
                    readonly property bool isOffered: Navigator.knows("BlacklistPage")

                    visible: isOffered
                    height: isOffered ? implicitHeight : 0
                    text: "管理黑名单"
                    iconName: "block"
                    onTriggered: Navigator.show("BlacklistPage")
                }
            }
        }
    ]

    ChatListPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 12
        spacing: 8
        topMargin: 8
        // The button that floats there covers no card.
        bottomMargin: 88
        pages: page.chats
        hasRefreshButton: false
        highlightFollowsCurrentItem: false
        focus: true
        emptyIcon: "chat_bubble_outline"
        emptyTitle: "暂无聊天记录"
        emptyMessage: "点击下方按钮开始新的对话"
        loadingView: Item {
            Column {
                anchors.centerIn: parent
                spacing: 24

                LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
                AppText { text: "加载中..." }
            }
        }

        // The row that has the focus is the current one: it keeps it wherever a new message moves the row.
        delegate: FocusScope {
            id: row

            required property conversation item
            required property int index

            width: list.rowWidth
            implicitHeight: card.implicitHeight
            onActiveFocusChanged: if (activeFocus) list.currentIndex = index

            SwipeToRemove {
                width: parent.width
                radius: 24
                onRemoveRequested: page.remove(row.item.chatId)

                ConversationCard {
                    id: card

                    width: row.width
                    focus: true
                    chat: row.item
                    onClicked: page.open(row.item.chatId)
                    onLongPressed: point => {
                        menu.chatId = row.item.chatId
                        menu.popup(card, point.x, point.y)
                    }
                }
            }
        }
    }
    AppMenu {
        id: menu

        property real chatId: 0

        MenuOptionItem {
            text: "打开"
            iconName: "chat_bubble_outline"
            onTriggered: page.open(menu.chatId)
        }
        MenuOptionItem {
            text: "删除聊天"
            iconName: "delete"
            isDestructive: true
            onTriggered: page.remove(menu.chatId)
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        visible: Navigator.knows("DiscoverUsersPage")
        implicitHeight: 52
        iconName: "edit"
        text: "新建聊天"
        onClicked: Navigator.show("DiscoverUsersPage")
    }
}

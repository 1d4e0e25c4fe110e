import QtQuick
import Kivora.Messaging
import Kivora.Ui

/// Sends a room to several friends at once.
AppPage {
    id: view

    required property var room

    title: "分享给好友"

    ShareToFriendsSheet {
        id: page

        room: view.room
        onShared: view.route.close(true)
        // The toast that says so lies over the last rows.
        onFailedAt: row => friends.positionViewAtIndex(row, ListView.Center)
    }

    Column {
        id: head

        anchors.horizontalCenter: parent.horizontalCenter
        width: friends.rowWidth
        topPadding: 8
        spacing: 12

        SharedRoomPreview {
            width: parent.width
            // A small window needs its room for the friends.
            visible: view.height >= 560
            page: page
        }
        SearchField {
            width: parent.width
            placeholderText: "搜索好友"
            onFilterChanged: page.searchText = filter
        }
        SelectedFriendsStrip {
            width: parent.width
            page: page
        }
    }
    PagedListView {
        id: friends

        property real lastY: 0

        anchors {
            top: head.bottom; topMargin: 4
            bottom: send.top; bottomMargin: 12
            left: parent.left; right: parent.right
        }
        sideMargin: 16
        bottomMargin: 64
        // Whoever chooses somebody stays with the pointer on the same row while the strip opens.
        onYChanged: {
            if (count > 0)
                contentY += y - lastY
            lastY = y
        }
        pages: page.friends
        section.property: "section"
        section.delegate: ListSectionHeader {}
        emptyIcon: page.searchText.trim() ? "person_search" : "group"
        emptyTitle: page.searchText.trim() ? "没有找到「" + page.searchText.trim() + "」" : "还没有可以分享的好友"
        emptyMessage: page.searchText.trim() ? "换个昵称试试" : "关注别人或开启私聊后，就能把房间发给 TA"
        delegate: FriendRow {
            required property friendEntry item

            width: friends.rowWidth
            entry: item
            isLocked: page.sending
            onToggled: page.toggle(item.userId)
        }
    }
    FilledButton {
        id: send

        anchors { bottom: parent.bottom; bottomMargin: 16; horizontalCenter: parent.horizontalCenter }
        width: friends.rowWidth
        implicitHeight: 50
        enabled: page.selected.length > 0 && !page.sending
        isBusy: page.sending
        iconName: page.selected.length > 0 ? "send" : ""
        text: page.sendLabel
        onClicked: page.send()
    }
    Item {
        anchors { top: send.top; bottom: parent.bottom }
        width: parent.width

        ToastFloor {}
    }
}

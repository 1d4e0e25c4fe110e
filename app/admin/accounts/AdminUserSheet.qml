import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// The rooms that somebody made, and what they said there.
SheetFrame {
    id: sheet

    required property real userId
    required property string username

    heightFactor: 0.8
    Accessible.name: header.title
    head: Column {
        width: sheet.width

        SheetHead {
            id: header

            title: sheet.username + " 的详细信息"
        }
        AppTabBar {
            id: tabs

            width: parent.width
            focus: true

            AppTabButton { text: "创建的房间" }
            AppTabButton { text: "发送的消息" }
        }
    }

    AdminUserRoomsPage {
        id: rooms

        userId: sheet.userId
    }
    AdminUserMessagesPage {
        id: messages

        userId: sheet.userId
    }
    Item {
        width: parent.width
        height: sheet.availableHeight

        UserActivityList {
            anchors.fill: parent
            visible: tabs.currentIndex === 0
            pages: rooms.entries
            emptyIcon: "meeting_room"
            emptyTitle: "暂无创建的房间"
        }
        UserActivityList {
            anchors.fill: parent
            visible: tabs.currentIndex === 1
            pages: messages.entries
            emptyIcon: "chat_bubble"
            emptyTitle: "暂无发送的消息"
        }
    }
}

import QtQuick
import Kivora.AdminRooms
import Kivora.Ui

/// All rooms of the service.
AppPage {
    id: view

    title: "房间管理"
    scroller: list

    AdminRoomsPage { id: page }

    SearchField {
        id: field

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: list.rowWidth
        placeholderText: "搜索房间名称、房间号或创建者"
        pause: 500
        onSearched: {
            list.positionViewAtBeginning()
            page.search(text)
        }
    }
    SegmentedChoiceBar {
        id: bar

        anchors { top: field.bottom; topMargin: 12; horizontalCenter: parent.horizontalCenter }
        width: list.rowWidth
        options: page.filters
        selected: page.filter
        labelOf: filter => `${filter} ${page.counts[filter]}`
        onChosen: filter => page.filter = filter
    }
    PagedListView {
        id: list

        anchors { top: bar.bottom; topMargin: 12; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 20
        bottomMargin: 24
        spacing: 8
        reuseItems: true
        pages: page.rooms
        emptyIcon: "meeting_room"
        emptyTitle: "暂无房间"
        emptyMessage: page.filter === page.filters[0] ? "当前没有任何房间" : `当前没有${page.filter}房间`
        loadingView: Item {
            LoadingSpinner {
                anchors.centerIn: parent
                size: 44
                label: "加载中"
            }
        }
        delegate: AdminRoomCard {
            required property var item

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            room: item
            onClicked: page.edit(item)
            onMessagesWanted: page.showMessages(item)
            onRemoveWanted: page.remove(item)
        }
    }
}

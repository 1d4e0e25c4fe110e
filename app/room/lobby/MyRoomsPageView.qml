import QtQuick
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// All rooms of one list.
AppPage {
    id: view

    required property var rooms
    required property bool isPublic
    property string preselectedCode

    Component.onCompleted: if (preselectedCode !== "") selection.toggle(preselectedCode)
    Keys.onDeletePressed: if (selection.count > 0) page.deleteSelected(selection.keys)
    actions: [
        IconButton {
            visible: !view.isPublic && page.codes.length > 0
            iconName: "checklist"
            text: "选择"
            onClicked: selection.isActive = true
        },
        IconButton {
            iconName: "refresh"
            text: "刷新"
            onClicked: page.refresh()
        }
    ]

    MyRoomsPage {
        id: page

        isPublic: view.isPublic
        initialRooms: view.rooms
        onChanged: selection.keys = selection.keys.filter(code => codes.includes(code))
        onSelectionDone: selection.end()
    }
    Selection { id: selection }

    SearchField {
        id: search

        anchors { top: parent.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
        width: list.rowWidth
        placeholderText: "搜索房间名、房主或房间码"
        pause: 150
        onSearched: page.query = text
    }
    PagedListView {
        id: list

        anchors { top: search.bottom; topMargin: 12; bottom: parent.bottom; left: parent.left; right: parent.right }
        pages: page.rooms
        // There may be hundreds.
        reuseItems: true
        spacing: 12
        sideMargin: 20
        bottomMargin: 24
        canRefresh: false
        emptyView: EmptyStateView {
            readonly property bool hasFailed: page.errorText !== "" && page.query === ""

            iconName: hasFailed ? "cloud_off" : "movie"
            title: hasFailed ? "加载失败" : page.query !== "" ? "没有找到匹配的房间"
                 : view.isPublic ? "现在没有公开的房间" : "还没有房间"
            message: hasFailed ? page.errorText : ""

            TonalButton {
                visible: page.errorText !== ""
                iconName: "refresh"
                text: "重试"
                onClicked: page.refresh()
            }
        }

        delegate: RoomListCard {
            required property var item

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            card: item
            showsActions: !view.isPublic
            isSelecting: selection.isActive
            isSelected: selection.keys.includes(card.code)
            onClicked: selection.isActive ? selection.toggle(card.code) : RoomDoor.join(card.code)
            onMenuRequested: if (!view.isPublic) selection.toggle(card.code)
        }
    }
    RefreshArea {
        anchors.fill: list
        flickable: list
        hasButton: false
        isRefreshing: page.isLoading
        onRefreshed: page.refresh()
    }
    selectionBar: SelectionBar {
        selection: selection
        all: page.codes

        IconButton {
            iconName: "delete"
            text: "删除"
            onClicked: page.deleteSelected(selection.keys)
        }
    }
}

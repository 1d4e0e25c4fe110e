import QtQuick
import Kivora.ClassicRooms
import Kivora.RoomLobby
import Kivora.Ui

/// One of the two lists, or the word that it is empty.
Item {
    id: area

    required property RoomListPage page
    required property PagedListModel rooms
    required property int roomCount
    required property string emptyTitle
    property string heading
    /// Says which of one's own rooms everybody can find.
    property bool marksPublic: false

    EmptyStateView {
        anchors.fill: parent
        visible: area.roomCount === 0
        iconName: "theaters"
        title: area.emptyTitle
        message: AppStrings.text("创建或加入一个房间开始观看", "Create or join a room to start watching")
    }
    AppListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        visible: area.roomCount > 0
        model: area.rooms
        spacing: 14
        // There may be hundreds.
        reuseItems: true
        topMargin: 12
        // The buttons that float there cover no card.
        bottomMargin: 110
        boundsBehavior: Flickable.DragOverBounds
        header: AppText {
            height: text === "" ? 0 : 32
            text: area.heading
            color: Theme.onSurfaceVariant
        }
        displaced: Transition { NumberAnimation { property: "y"; duration: Theme.durationMedium; easing: Theme.curveInOut } }

        delegate: ClassicRoomCard {
            required property var item

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.rowWidth
            card: item
            marksPublic: area.marksPublic
            isNew: area.page.newRoomCodes.includes(card.code)
            onClicked: RoomDoor.join(card.code)
            onLeaveWanted: area.page.leaveOrDelete(card.room)
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: list
        hasButton: false
        onRefreshed: area.page.refresh()
    }
}

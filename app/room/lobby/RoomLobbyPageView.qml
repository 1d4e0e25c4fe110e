import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// The way into a room, one's own rooms, and those that are open to all.
AppPage {
    id: view

    title: "房间"
    hasBar: false

    RoomLobbyPage { id: page }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: content.height
        boundsBehavior: Flickable.DragOverBounds
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, Columns.lists)
            bottomPadding: 32
            spacing: 12

            HomeTopBar {
                width: parent.width
                titleItem: HomeWordmark {}
            }
            OpenRoomCard {
                x: 20
                width: parent.width - 40
                focus: true
                onClicked: Navigator.show("SourcePickerSheet")
            }
            RoomCodeEntry {
                x: 20
                width: parent.width - 40
                onJoined: code => page.joinByCode(code)
            }
            // Comes with what the service wants to tell.
            Loader {
                width: parent.width
                source: Navigator.viewOf("HomePromoBanner")
            }
            HomeSectionHeading {
                width: parent.width
                title: "我的房间"

                TextButton {
                    visible: page.myRoomCount > 3
                    text: `全部 ${page.myRoomCount}`
                    onClicked: page.openRoomList(false)
                }
            }
            MyRoomsSection {
                x: 20
                width: parent.width - 40
                page: page
            }
            HomeSectionHeading {
                width: parent.width
                visible: page.hasPublicRooms
                title: "大家在看"

                TextButton {
                    text: "全部"
                    onClicked: page.openRoomList(true)
                }
            }
            PublicRoomsStrip {
                width: parent.width
                visible: page.hasPublicRooms
                rooms: page.publicRooms
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        isRefreshing: page.isRefreshing && !page.isLoading
        onRefreshed: page.refresh()
    }
}

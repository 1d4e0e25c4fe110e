import QtQuick
import Kivora.RoomLobby
import Kivora.Ui

/// What is shown to everybody, and when.
AppPage {
    id: view

    title: "官方排片表"

    ScreeningsPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        bottomMargin: 24
        spacing: 12
        pages: page.screenings
        emptyIcon: "calendar_month"
        emptyTitle: "暂时没有排片"
        emptyMessage: "有新的放映时会出现在这里"
        delegate: ScreeningCard {
            required property var item

            width: list.rowWidth
            screening: item
            onJoined: RoomDoor.join(item.roomCode)
        }
    }
}

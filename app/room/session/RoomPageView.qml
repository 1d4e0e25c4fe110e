import QtQuick
import Kivora.RoomSession
import Kivora.Ui

AppPage {
    id: view

    /// The room's record.
    required property var room

    hasBar: false
    title: page.state?.roomName ?? ""
    isAlwaysDark: layout.item?.isFilm ?? false

    RoomPage {
        id: page

        room: view.room
        route: view.route
    }
    Loader {
        id: layout

        anchors.fill: parent
        focus: true
        active: page.isOpen
        sourceComponent: RoomLayout {
            page: page
            focus: true
        }
    }
    // "Back" leaves full screen before it leaves the room, and a result that nobody has seen comes first.
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route

        function onBackRequested(): void {
            if (!layout.item?.closeTopmost())
                page.leaveWithSettlement()
        }
    }
}

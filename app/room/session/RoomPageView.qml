import QtQuick
import Kivora.RoomSession
import Kivora.Ui

AppPage {
    id: view

    /// The room's record.
    required property var room

    hasBar: false
    title: session.state?.roomName ?? ""
    // The window's buttons lie over the film.
    isAlwaysDark: true
    // Film and talk leave nothing of it to be seen, and each picture of the film would paint it again.
    background: "transparent"

    RoomPage {
        id: session

        room: view.room
        route: view.route
        isWriting: layout.item?.isWriting ?? false
        isChatOpen: layout.item?.isChatOpen ?? false
    }
    Loader {
        id: layout

        anchors.fill: parent
        focus: true
        active: session.isOpen
        sourceComponent: RoomLayout {
            page: session
            focus: true
        }
    }
    // Pressed once too often it must not end the evening: only the arrow and "back" leave.
    Keys.onEscapePressed: layout.item?.closeTopmost()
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
                session.leaveWithSettlement()
        }
    }
}

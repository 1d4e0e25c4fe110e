import Kivora.Cast

CastPickerSheet {
    id: view

    required property var room
    required property string playingUrl

    picker: RoomCastDialog {
        route: view.route
        room: view.room
        playingUrl: view.playingUrl
    }
}

import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// The head of a profile, which folds up to a bar as the list below it is scrolled.
FocusScope {
    id: body

    required property UserProfilePage person
    property Route route: null
    readonly property ProfileList list: rooms

    ProfileList {
        id: rooms

        anchors { fill: parent; topMargin: header.foldedHeight }
        focus: true
        headRoom: header.expandedHeight - header.foldedHeight
        pages: body.person.rooms
        spacing: 10
        emptyIcon: "meeting_room"
        emptyTitle: "暂无公开房间"
        delegate: ProfileRoomCard {
            x: rooms.sideInset
            width: rooms.width - 2 * rooms.sideInset
        }
    }
    ProfileHeader {
        id: header

        width: parent.width
        height: expandedHeight - body.list.folded
        person: body.person
        route: body.route
        pageHeight: body.height

        AppTabButton { text: "房间 (" + rooms.count + ")" }
    }
}

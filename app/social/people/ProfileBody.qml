import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// The head of a profile, which folds up to a bar as the list below it is scrolled.
FocusScope {
    id: body

    required property UserProfilePage person
    property Route route: null
    readonly property ProfileList list: header.currentTab === 1 ? reviews : rooms
    property ProfileList lastList: rooms

    // The head stays as it is when the other tab comes.
    onListChanged: {
        list.fold(lastList.folded)
        lastList = list
    }

    ProfileHeader {
        id: header

        // Over the list, and before it for the keyboard.
        z: 1
        width: parent.width
        height: expandedHeight - body.list.folded
        person: body.person
        route: body.route
        pageHeight: body.height

        AppTabButton { text: "房间 (" + rooms.count + ")" }
        AppTabButton { text: "影评 (" + reviews.count + ")" }
    }
    ProfileList {
        id: rooms

        anchors { fill: parent; topMargin: header.foldedHeight }
        visible: header.currentTab === 0
        focus: visible
        headRoom: header.headRoom
        pages: body.person.rooms
        spacing: 10
        emptyIcon: "meeting_room"
        emptyTitle: "暂无公开房间"
        delegate: ProfileRoomCard {
            width: rooms.rowWidth
        }
    }
    ProfileList {
        id: reviews

        anchors { fill: parent; topMargin: header.foldedHeight }
        visible: header.currentTab === 1
        focus: visible
        headRoom: header.headRoom
        pages: body.person.reviews
        spacing: 12
        emptyIcon: "movie"
        emptyTitle: "暂无影评"
        delegate: ProfileReviewCard {
            width: reviews.rowWidth
        }
    }
}

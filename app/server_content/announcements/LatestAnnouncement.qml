import QtQuick
import Kivora.Announcements

/// The newest announcement until somebody has opened it.
Loader {
    id: place

    readonly property var announcement: Announcements.latestUnseen

    active: announcement !== undefined
    visible: active
    sourceComponent: Item {
        implicitHeight: card.implicitHeight + 16

        AnnouncementListItem {
            id: card

            anchors { fill: parent; topMargin: 16; leftMargin: 20; rightMargin: 20 }
            announcement: place.announcement
        }
    }
}

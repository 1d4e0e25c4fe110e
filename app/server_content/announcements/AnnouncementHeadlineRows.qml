import QtQuick
import Kivora.Announcements
import Kivora.Ui

/// Announcements below each other, with a line between two.
Column {
    id: rows

    property alias announcements: repeater.model

    Repeater {
        id: repeater

        Column {
            id: entry

            required property int index
            required property var modelData

            width: rows.width

            Divider {
                x: 20
                width: parent.width - 2 * x
                visible: entry.index > 0
            }
            AnnouncementHeadline {
                width: parent.width
                announcement: entry.modelData
            }
        }
    }
}

import QtQuick
import Kivora.Ui

/// Some of those who are in the room, one over the other.
Item {
    id: avatars

    required property var members
    property color ringColor: Tones.card

    implicitWidth: 14 * (members.length - 1) + 20
    implicitHeight: 20

    Repeater {
        model: avatars.members

        Avatar {
            required property int index
            required property var modelData

            x: 14 * index
            size: 20
            ringWidth: 1.5
            ringColor: avatars.ringColor
            name: modelData.name
            source: modelData.picture
        }
    }
}

import QtQuick
import Kivora.Ui

/// The shadow below something that floats a little: it fills its parent, drawn under it.
Item {
    id: shadow

    property real radius: 12

    anchors.fill: parent
    z: -1

    Repeater {
        model: 4
        Rectangle {
            required property int index

            anchors { fill: parent; margins: -index; topMargin: 1 - index; bottomMargin: -2 - index }
            radius: shadow.radius + index
            color: Theme.shadow
            opacity: 0.07
        }
    }
}

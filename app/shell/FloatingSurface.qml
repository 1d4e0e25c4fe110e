import QtQuick
import Kivora.Ui

/// What the bars at the foot of the home page lie on, well above the page.
Rectangle {
    id: surface

    radius: 28
    color: Theme.isDark ? Theme.surfaceContainerHigh : Theme.surfaceContainerLowest

    Repeater {
        model: 8
        Rectangle {
            required property int index

            anchors { fill: parent; margins: -2 * index; topMargin: 4 - 2 * index; bottomMargin: -4 - 2 * index }
            z: -1
            radius: surface.radius + 2 * index
            color: Theme.shadow
            opacity: 0.02
        }
    }
}

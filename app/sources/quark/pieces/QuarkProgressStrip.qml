import QtQuick
import Kivora.Ui

/// How much of a film was watched, along the lower edge of its picture; nothing before it was begun.
Rectangle {
    id: strip

    property real progress: 0

    visible: progress > 0
    implicitHeight: 3
    color: "#59ffffff"

    Rectangle {
        width: parent.width * Math.min(1, strip.progress)
        height: parent.height
        radius: parent.radius
        color: Theme.isDark ? Theme.primary : Theme.inversePrimary
    }
}

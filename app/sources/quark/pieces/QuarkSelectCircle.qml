import QtQuick
import Kivora.Ui

/// Whether a row or tile is chosen.
Rectangle {
    id: circle

    property bool isSelected: false

    implicitWidth: 22
    implicitHeight: 22
    radius: 11
    color: isSelected ? Theme.primary : "transparent"
    border { width: 1.6; color: isSelected ? Theme.primary : Theme.outline }
    Accessible.ignored: true

    Behavior on color { ColorAnimation { duration: Motion.duration(150) } }

    Icon {
        anchors.centerIn: parent
        visible: circle.isSelected
        name: "check"
        size: 15
        color: Theme.onPrimary
    }
}

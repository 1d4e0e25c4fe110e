import QtQuick
import Kivora.Ui

/// One of the two drawings of a section's icon, which fade into each other.
Icon {
    id: icon

    property bool isShown: false

    anchors.centerIn: parent
    size: 22
    opacity: isShown ? 1 : 0
    scale: isShown ? 1 : 0.82
    Behavior on opacity { NumberAnimation { duration: Motion.duration(200) } }
    Behavior on scale {
        NumberAnimation {
            duration: Motion.duration(200)
            easing.type: Easing.BezierSpline
            easing.bezierCurve: icon.isShown ? [0.175, 0.885, 0.32, 1.275, 1, 1] : [0.42, 0, 1, 1, 1, 1]
        }
    }
}

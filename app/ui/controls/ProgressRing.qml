import QtQuick
import Kivora.Ui

/// Work in progress: ProgressRing {} turns, ProgressRing { value: 0.4 } fills up (0 to 1).
Item {
    id: root

    /// Below 0 nobody knows how long it takes.
    property real value: -1
    property int size: 40
    property color color: Theme.primary
    property color trackColor: value < 0 ? "transparent" : Theme.secondaryContainer

    implicitWidth: size
    implicitHeight: size
    Accessible.role: Accessible.ProgressBar
    Accessible.name: AppStrings.text("加载中", "Loading")

    ProgressArc {
        id: arc
        anchors.fill: parent
        value: root.value < 0 ? 0.7 : root.value
        thickness: Math.max(2, root.size / 10)
        color: root.color
        trackColor: root.trackColor
    }
    Sight { id: sight; item: root }
    // The drawn arc is turned as it is, which costs nothing while it runs.
    RotationAnimator {
        target: arc
        running: root.value < 0 && sight.isSeen
        from: 0
        to: 360
        duration: 1000
        loops: Animation.Infinite
    }
}

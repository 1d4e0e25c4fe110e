import QtQuick
import Kivora.Ui

/// Work in progress as a line: AppProgressBar { value: download.progress } from 0 to 1; without a value
/// it only shows that something happens.
Rectangle {
    id: root

    /// Below 0 nobody knows how long it takes.
    property real value: -1
    property color barColor: Theme.primary
    color: Theme.secondaryContainer

    implicitWidth: 200
    implicitHeight: 4
    radius: height / 2
    clip: true
    Accessible.role: Accessible.ProgressBar
    Accessible.name: value < 0 ? AppStrings.text("加载中", "Loading") : Math.round(value * 100) + "%"

    Rectangle {
        width: root.width * Math.max(0, Math.min(root.value, 1))
        height: parent.height
        radius: height / 2
        visible: root.value >= 0
        color: root.barColor
        Behavior on width { enabled: root.value >= 0; NumberAnimation { duration: Theme.durationMedium } }
    }
    // One of its own: an animator that ends leaves its target wherever it was.
    Rectangle {
        id: runner
        width: root.width * 0.4
        height: parent.height
        radius: height / 2
        visible: root.value < 0
        color: root.barColor
    }
    Sight { id: sight; item: root }
    XAnimator {
        target: runner
        running: root.value < 0 && sight.isSeen
        from: -root.width * 0.4
        to: root.width
        duration: 1200
        loops: Animation.Infinite
        easing.type: Easing.InOutSine
    }
}

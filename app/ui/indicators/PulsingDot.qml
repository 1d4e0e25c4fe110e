import QtQuick
import Kivora.Ui

/// Live, or online: PulsingDot { color: Theme.error }
Rectangle {
    id: root

    property real breath: 0

    implicitWidth: 8
    implicitHeight: 8
    radius: 4
    color: Theme.primary
    opacity: 0.35 + 0.65 * ease.value
    Accessible.ignored: true

    QtObject {
        id: ease
        /// Up and down again in one run.
        readonly property real value: 0.5 - Math.cos(2 * Math.PI * root.breath) / 2
    }
    EndlessRun {
        target: root
        property: "breath"
        duration: 2400
    }
}

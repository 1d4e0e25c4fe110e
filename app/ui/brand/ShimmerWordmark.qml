import QtQuick
import Kivora.Ui

/// The product name with an echo behind it, which comes closer once. Screens use HomeWordmark.
Item {
    id: root

    property real size: 26
    property bool isAnimated: true
    readonly property real unit: size / 26
    property real arrival: isAnimated && !Motion.isReduced ? 0 : 1

    implicitWidth: front.implicitWidth
    implicitHeight: front.implicitHeight

    NumberAnimation on arrival {
        running: root.isAnimated && !Motion.isReduced
        from: 0
        to: 1
        duration: 520
        easing.type: Easing.OutCubic
    }

    WordmarkText {
        x: (7 * (1 - root.arrival) + 5) * root.unit
        y: (3 * (1 - root.arrival) + 3) * root.unit
        size: root.size
        text: "Kivora"
        color: Qt.alpha(Theme.primary, Theme.isDark ? 0.26 : 0.2)
    }
    WordmarkText {
        id: front
        size: root.size
        text: "Kivora"
    }
}

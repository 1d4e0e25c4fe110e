import QtQuick
import Kivora.Ui

/// The product name in two tones, underlined towards its end, with a dot that signals. Screens use
/// HomeWordmark.
Item {
    id: root

    property real size: 26
    readonly property real unit: size / 26

    implicitWidth: start.implicitWidth + end.implicitWidth
    implicitHeight: start.implicitHeight

    WordmarkText {
        id: start
        size: root.size
        text: "Kivo"
    }
    WordmarkText {
        id: end
        anchors.left: start.right
        size: root.size
        text: "ra"
        color: Theme.primary
    }

    Rectangle {
        x: 0.47 * root.width
        y: root.height - 3.5 * root.unit
        width: root.width - x
        height: 2 * root.unit
        radius: root.unit
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: Qt.alpha(Theme.primary, 0) }
            GradientStop { position: 0.35; color: Theme.primary }
        }
    }

    Rectangle {
        id: dot
        x: root.width + 4 * root.unit
        y: root.height - 6 * root.unit
        width: 5 * root.unit
        height: width
        radius: width / 2
        color: Theme.primary

        // Its glow fades outwards.
        Repeater {
            model: 3

            Rectangle {
                required property int index

                anchors.centerIn: parent
                width: dot.width + (index + 1) * 2 * root.unit
                height: width
                radius: width / 2
                color: Qt.alpha(Theme.primary, 0.07)
            }
        }
    }
}

import QtQuick
import Kivora.Ui

/// A short label like a stamp; text and frame have one colour.
Item {
    id: badge

    required property string text
    property color color: Theme.primary

    implicitWidth: label.implicitWidth + 14
    implicitHeight: label.implicitHeight + 4

    Rectangle {
        anchors.fill: parent
        radius: 4
        color: "transparent"
        border.color: Qt.alpha(badge.color, 0.7)
        antialiasing: true
        // In radians -0.035; only the drawing turns, not the place it takes.
        rotation: -2.005

        AppText {
            id: label

            anchors.centerIn: parent
            text: badge.text
            color: badge.color
            font.pixelSize: 10
            font.weight: Font.Bold
            font.letterSpacing: 0.3
            // Letters drawn for a straight line would jump up and down on this one.
            renderType: Text.QtRendering
        }
    }
}

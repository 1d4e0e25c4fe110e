import QtQuick
import Kivora.Ui

/// One of the two round buttons under a review.
PressableCard {
    id: pill

    required property string iconName
    property bool isOn: false

    readonly property color ink: isOn ? Theme.onPrimaryContainer : Theme.onSurfaceVariant

    radius: height / 2
    pressedRadius: 10
    horizontalPadding: 12
    verticalPadding: 6
    color: isOn ? Theme.primaryContainer : Tones.chip
    Behavior on color { ColorAnimation { duration: Motion.duration(200) } }

    Row {
        spacing: 5

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: pill.iconName
            isOutlined: !pill.isOn
            size: 16
            color: pill.ink
        }
        AppText {
            anchors.verticalCenter: parent.verticalCenter
            text: pill.text
            color: pill.ink
            font.pixelSize: 13
            font.weight: pill.isOn ? Font.Bold : Font.Medium
        }
    }
}

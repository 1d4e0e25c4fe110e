import QtQuick
import Kivora.Ui

/// A short word on a coloured ground: a count, "新".
Rectangle {
    id: badge

    required property string text
    property color textColor: Theme.onPrimaryContainer

    implicitWidth: label.implicitWidth + 18
    implicitHeight: label.implicitHeight + 6
    radius: 10
    color: Theme.primaryContainer

    AppText {
        id: label

        anchors.centerIn: parent
        width: Math.min(implicitWidth, badge.width - 18)
        text: badge.text
        color: badge.textColor
        font.pixelSize: 12
        font.weight: Font.Bold
    }
}

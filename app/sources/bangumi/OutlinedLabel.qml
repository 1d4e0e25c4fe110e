import QtQuick
import Kivora.Ui

/// A word in a pill: OutlinedLabel { text: "原创" }
Rectangle {
    id: label

    required property string text

    implicitWidth: words.implicitWidth + 20
    implicitHeight: 26
    radius: height / 2
    color: "transparent"
    border.color: Theme.outlineVariant

    AppText {
        id: words

        anchors.centerIn: parent
        width: Math.min(implicitWidth, label.width - 16)
        text: label.text
        font: Theme.labelMedium
        color: Theme.onSurfaceVariant
    }
}

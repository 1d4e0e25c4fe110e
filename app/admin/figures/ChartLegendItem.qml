import QtQuick
import Kivora.Ui

/// What a colour of a chart stands for.
Row {
    id: item

    required property color color
    required property string label

    spacing: 6

    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: 9
        height: 9
        radius: 4.5
        color: item.color
    }
    AppText {
        text: item.label
        font.pixelSize: 12
        color: Theme.onSurfaceVariant
    }
}

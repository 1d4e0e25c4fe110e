import QtQuick
import Kivora.Ui

/// Points, each behind a dot.
Column {
    id: list

    required property var bullets

    spacing: 6

    Repeater {
        model: list.bullets

        Item {
            id: bullet

            required property string modelData

            width: list.width
            height: label.height

            Rectangle {
                x: 4
                // Beside the letters of the first line.
                y: label.baselineOffset - 0.36 * label.font.pixelSize - height / 2
                width: 5
                height: 5
                radius: 2.5
                color: Theme.primary
            }
            AppText {
                id: label

                x: 20
                width: parent.width - x
                text: bullet.modelData
                color: Theme.onSurfaceVariant
                lineHeight: 1.5
                wrapMode: Text.Wrap
            }
        }
    }
}

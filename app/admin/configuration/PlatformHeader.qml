import QtQuick
import Kivora.Ui

/// Names the columns over rows of PlatformSwitches.
Row {
    anchors.right: parent?.right
    spacing: 16

    Repeater {
        model: ["Android", "iOS"]

        AppText {
            required property string modelData

            width: 52
            text: modelData
            font: Theme.labelMedium
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

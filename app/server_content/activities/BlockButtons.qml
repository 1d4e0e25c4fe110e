import QtQuick
import Kivora.Ui

/// The buttons of a block; a single one takes the whole width.
Flow {
    id: row

    required property var buttons

    signal acted(var action)

    spacing: 8

    Repeater {
        model: row.buttons

        BaseButton {
            required property var modelData
            readonly property string look: modelData.style

            width: row.buttons.length === 1 ? row.width : Math.min(implicitWidth, row.width)
            text: modelData.label
            containerColor: look === "filled" ? Theme.primary : look === "tonal" ? Theme.secondaryContainer : "transparent"
            contentColor: look === "filled" ? Theme.onPrimary : look === "tonal" ? Theme.onSecondaryContainer : Theme.primary
            outlineColor: look === "outlined" ? Qt.alpha(Theme.primary, 0.35) : "transparent"
            onClicked: row.acted(modelData.action)
        }
    }
}

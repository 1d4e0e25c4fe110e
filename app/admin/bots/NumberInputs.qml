import QtQuick
import QtQuick.Layouts
import Kivora.AdminBots
import Kivora.Ui

/// The numbers of a section, two in a row where there is room.
GridLayout {
    id: grid

    required property NumberSection section

    columns: width >= 560 ? 2 : 1
    columnSpacing: 12
    rowSpacing: 12

    Repeater {
        model: grid.section.inputs

        FormTextField {
            required property NumberInput modelData

            Layout.fillWidth: true
            Layout.preferredWidth: 1
            Layout.alignment: Qt.AlignTop
            Layout.columnSpan: modelData.isAlone ? grid.columns : 1
            field: modelData
            label: modelData.label
            helperText: modelData.note
            isNumber: true
        }
    }
}

import QtQuick
import Kivora.Core
import Kivora.Ui

/// The loudspeakers that a call can play on. Closes with the id of the chosen ones.
SheetFrame {
    id: sheet

    /// Each {"id", "label"}.
    required property var options
    required property string current

    Accessible.name: "声音输出"
    head: SheetHead { title: "声音输出" }
    Repeater {
        model: sheet.options

        ActionTile {
            id: option

            required property var modelData
            readonly property bool isCurrent: modelData.id === sheet.current

            width: sheet.width
            horizontalPadding: 24
            iconName: modelData.id === "" ? "settings_suggest" : "volume_up"
            title: modelData.label
            focus: isCurrent
            Accessible.role: Accessible.RadioButton
            Accessible.checked: isCurrent
            onClicked: sheet.route.close(modelData.id)

            Icon {
                visible: option.isCurrent
                name: "check"
                size: 20
                color: Theme.primary
            }
        }
    }
    Item { width: 1; height: 16 }
}

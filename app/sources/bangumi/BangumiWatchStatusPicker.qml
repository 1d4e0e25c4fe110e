import QtQuick
import Kivora.Ui

/// Marks a title. Closes with the name of the status, or with an empty one when the mark is to go.
SheetFrame {
    id: sheet

    required property string title
    /// The name of the present one; empty when there is none.
    required property string status

    Accessible.name: title

    head: SheetHead { title: sheet.title }

    Repeater {
        model: [
            { name: "watching", label: "在看" },
            { name: "watched", label: "看过" },
            { name: "dropped", label: "抛弃" }
        ]

        ActionTile {
            id: row

            required property var modelData
            required property int index
            readonly property bool isPresent: modelData.name === sheet.status

            width: parent.width
            focus: isPresent || sheet.status === "" && index === 0
            iconName: isPresent ? "check_circle" : "radio_button_unchecked"
            title: modelData.label
            Accessible.role: Accessible.RadioButton
            Accessible.checkable: true
            Accessible.checked: isPresent
            onClicked: sheet.route.close(modelData.name)

            Icon {
                visible: row.modelData.name === "watching"
                name: "bookmark"
                size: 18
                color: Theme.primary
            }
        }
    }
    ActionTile {
        width: parent.width
        iconName: "bookmark_remove"
        title: "取消标记"
        onClicked: sheet.route.close("")
    }
    Item { width: 1; height: 16 }
}

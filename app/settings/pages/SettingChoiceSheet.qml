import QtQuick
import Kivora.SettingsPages
import Kivora.Ui

/// One of a few values for a setting. Its answer is the id of the chosen one.
SheetFrame {
    id: sheet

    required property string title
    required property var options
    required property string current
    /// The ids are names that people may know.
    property bool showsIds: false
    /// A button that answers with the current one.
    property bool hasSaveButton: false

    head: SheetHead { title: sheet.title }
    AppListView {
        width: parent.width
        height: Math.min(contentHeight, sheet.availableHeight - 12)
        focus: true
        model: sheet.options
        currentIndex: sheet.options.findIndex(option => option.id === sheet.current)

        delegate: ActionTile {
            id: tile

            required property var modelData
            readonly property bool isChosen: modelData.id === sheet.current

            width: ListView.view.rowWidth
            leftPadding: 4
            rightPadding: 24
            focus: isChosen
            title: modelData.label
            subtitle: sheet.showsIds ? modelData.id : ""
            Accessible.role: Accessible.RadioButton
            Accessible.checked: isChosen
            onClicked: sheet.route.close(modelData.id)

            Icon {
                name: tile.isChosen ? "radio_button_checked" : "radio_button_unchecked"
                size: 20
                color: tile.isChosen ? Theme.primary : Theme.onSurfaceVariant
            }
        }
    }
    Item { width: 1; height: 12 }
    foot: Item {
        width: parent.width
        height: visible ? save.height + 20 : 0
        visible: sheet.hasSaveButton

        FilledButton {
            id: save
            x: 24
            width: parent.width - 48
            text: "保存"
            onClicked: sheet.route.close(sheet.current)
        }
    }
}

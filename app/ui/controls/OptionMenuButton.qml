import QtQuick
import QtQml.Models
import Kivora.Ui

/// Shows which of several is chosen, and opens a menu with all of them:
///
///     OptionMenuButton { label: "音轨"; options: film.tracks; selected: film.track; onPicked: index => … }
OutlinedButton {
    id: button

    required property string label
    /// Maps: "index" and "name".
    required property var options
    required property int selected

    signal picked(int index)

    visible: options.length > 0
    text: options.find(option => option.index === selected)?.name ?? label
    Accessible.name: label + " " + text
    Accessible.role: Accessible.ButtonMenu
    onClicked: menu.popup(button, 0, height + 4)

    AppMenu {
        id: menu

        Instantiator {
            model: button.options
            onObjectAdded: (index, item) => menu.insertItem(index, item)
            onObjectRemoved: (index, item) => menu.removeItem(item)

            MenuOptionItem {
                required property var modelData

                text: modelData.name
                value: modelData.index
                isChecked: modelData.index === button.selected
                onChosen: value => button.picked(value)
            }
        }
    }
}

import QtQuick
import QtQml.Models
import Kivora.Ui

/// The choice among the sounds or the subtitles of a film.
OutlinedButton {
    id: button

    required property string label
    /// Maps: "index" and "name".
    required property var streams
    required property int selected

    signal picked(int index)

    visible: streams.length > 0
    text: streams.find(stream => stream.index === selected)?.name ?? label
    Accessible.name: label + " " + text
    Accessible.role: Accessible.ButtonMenu
    onClicked: menu.popup(button, 0, height + 4)

    AppMenu {
        id: menu

        Instantiator {
            model: button.streams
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

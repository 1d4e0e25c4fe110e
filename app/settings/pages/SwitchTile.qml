import QtQuick
import Kivora.Ui

/// A row that turns something on and off; a press anywhere on it does so. What it shows is always `isOn`,
/// also when a change was refused.
ActionTile {
    id: tile

    required property bool isOn

    signal switched(bool value)

    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isOn
    onClicked: switched(!isOn)

    AppSwitch {
        checked: tile.isOn
        focusPolicy: Qt.NoFocus
        Accessible.ignored: true
        onToggled: {
            tile.switched(checked)
            checked = Qt.binding(() => tile.isOn)
        }
    }
}

import QtQuick
import Kivora.Ui

/// A row that turns something on and off; a press anywhere on it does so:
///
///     SwitchTile { title: "自动播放"; isOn: settings.autoPlay; onSwitched: value => settings.autoPlay = value }
///
/// What it shows is always `isOn`, also when a change was refused.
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
        enabled: tile.enabled
        focusPolicy: Qt.NoFocus
        Accessible.ignored: true
        onToggled: {
            tile.forceActiveFocus(Qt.MouseFocusReason)
            tile.switched(checked)
        }
    }
}

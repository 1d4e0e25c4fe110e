import QtQuick
import Kivora.Ui

/// Says in a row whether it is chosen; see Selection. It takes no room while nothing is.
Item {
    id: mark

    required property Selection selection
    required property var key
    readonly property bool isChosen: selection.contains(key)

    implicitWidth: selection.isActive ? 24 : 0
    implicitHeight: 24
    visible: implicitWidth > 0
    clip: true
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isChosen

    Behavior on implicitWidth { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut } }

    Icon {
        name: mark.isChosen ? "check_circle" : "radio_button_unchecked"
        color: mark.isChosen ? Theme.primary : Theme.onSurfaceVariant
    }
}

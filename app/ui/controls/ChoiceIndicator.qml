import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The round veil behind the mark of a check box or radio button.
Rectangle {
    id: root

    required property T.AbstractButton control

    anchors.centerIn: parent
    width: 36
    height: 36
    radius: 18
    z: -1
    color: control.checked ? Theme.primary : Theme.onSurface
    opacity: !control.enabled ? 0 : control.down ? 0.12 : control.visualFocus ? 0.1 : control.hovered ? 0.08 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
}

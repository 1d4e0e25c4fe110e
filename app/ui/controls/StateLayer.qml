import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// How something that can be pressed answers to pointer and keyboard: a veil in the colour of its content.
/// It lies inside the background: StateLayer { control: root; radius: 8; color: Theme.onSurface }
Rectangle {
    id: root

    required property T.AbstractButton control

    anchors.fill: parent
    opacity: !control.enabled ? 0 : control.down ? 0.12 : control.visualFocus ? 0.1 : control.hovered ? 0.08 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
}

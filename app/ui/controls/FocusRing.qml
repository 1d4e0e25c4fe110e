import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The outline around the control that the keyboard works on. It lies inside the control's background and
/// takes its radius: FocusRing { control: root; radius: 8 }
Rectangle {
    required property T.Control control

    anchors.fill: parent
    anchors.margins: -3
    color: "transparent"
    border.width: 2
    border.color: Theme.secondary
    visible: control.visualFocus
}

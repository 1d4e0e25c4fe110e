import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A white button that can be seen on any picture.
T.Button {
    id: button

    required property string iconName
    required property string label

    implicitWidth: 40
    implicitHeight: 40
    Accessible.name: label
    EnterPresses {}
    contentItem: Item {
        Icon {
            anchors.centerIn: parent
            name: button.iconName
            color: "white"
        }
    }
    background: Rectangle {
        radius: height / 2
        color: "black"
        opacity: button.hovered ? 0.6 : 0.35
        border.width: button.visualFocus ? 2 : 0
        border.color: "white"
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// A value to drag on a panel over the picture.
T.Slider {
    id: root

    implicitWidth: 200
    implicitHeight: 28
    hoverEnabled: true

    background: Rectangle {
        y: (root.height - height) / 2
        width: root.width
        height: 4
        radius: 2
        color: Qt.alpha(PlayerColours.content, 0.2)
        Rectangle {
            width: root.visualPosition * parent.width
            height: parent.height
            radius: 2
            color: PlayerColours.accent
        }
    }
    handle: Rectangle {
        x: root.visualPosition * (root.width - width)
        y: (root.height - height) / 2
        width: 16
        height: 16
        radius: 8
        color: PlayerColours.accent
        scale: root.pressed ? 1.25 : 1
        Behavior on scale { NumberAnimation { duration: Theme.durationShort } }
        FocusRing {
            control: root
            radius: 11
        }
    }
}

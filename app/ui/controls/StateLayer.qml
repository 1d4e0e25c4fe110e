import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// How something that can be pressed answers: a veil for pointer and keyboard, and a ripple where it was
/// pressed. It lies in the background: StateLayer { control: root; radius: 8; color: Theme.onSurface }
Rectangle {
    id: root

    required property T.AbstractButton control
    property Item ripple: null
    readonly property bool isDown: control.down && control.enabled
    readonly property real strength: !control.enabled ? 0 : control.visualFocus ? 0.1
                                   : control.hovered || isDown ? 0.08 : 0

    anchors.fill: parent
    opacity: strength
    Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }

    // Most controls are never pressed while they are on screen.
    onIsDownChanged: {
        if (isDown) {
            ripple = ripple ?? rippleComponent.createObject(parent);
            ripple.start(control.pressed ? Qt.point(control.pressX, control.pressY) : Qt.point(width / 2, height / 2));
        } else {
            ripple?.end();
        }
    }

    Component {
        id: rippleComponent
        Ripple {
            id: wave

            function start(point: point) {
                fade.stop();
                opacity = 0.12;
                origin = point;
                spread.restart();
            }
            function end() {
                fade.restart();
            }

            anchors.fill: parent
            color: root.color
            radius: root.radius

            NumberAnimation {
                id: spread
                target: wave
                property: "progress"
                from: 0.1
                to: 1
                duration: Theme.durationLong
                easing: Theme.curveOut
            }
            NumberAnimation {
                id: fade
                target: wave
                property: "opacity"
                to: 0
                duration: Theme.durationLong
            }
        }
    }
}

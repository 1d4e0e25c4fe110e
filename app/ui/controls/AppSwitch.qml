import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Turns something on or off at once: AppSwitch { text: "自动播放"; checked: settings.autoPlay; onToggled: … }
///
/// In a row of settings give it no text but an Accessible.name.
T.Switch {
    id: root

    implicitWidth: implicitContentWidth
    implicitHeight: Math.max(40, implicitContentHeight)
    spacing: 12
    font: Theme.bodyMedium
    hoverEnabled: true
    Accessible.name: text

    KeepsBinding {}

    indicator: Rectangle {
        x: root.width - width
        y: (root.height - height) / 2
        width: 52
        height: 32
        radius: 16
        color: root.checked ? root.enabled ? Theme.primary : Qt.alpha(Theme.onSurface, 0.12)
                            : root.enabled ? Theme.surfaceContainerHighest : "transparent"
        border.width: root.checked ? 0 : 2
        border.color: root.enabled ? Theme.outline : Qt.alpha(Theme.onSurface, 0.12)

        Rectangle {
            property real size: root.down ? 28 : root.checked ? 24 : 16

            anchors.verticalCenter: parent.verticalCenter
            x: 16 - size / 2 + root.visualPosition * 20
            width: size
            height: size
            radius: size / 2
            color: root.checked ? root.enabled ? Theme.onPrimary : Theme.surface
                                : root.enabled ? Theme.outline : Qt.alpha(Theme.onSurface, 0.38)
            Behavior on x {
                enabled: !root.pressed
                NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut }
            }
            Behavior on size { NumberAnimation { duration: Theme.durationShort } }

            Rectangle {
                anchors.centerIn: parent
                z: -1
                width: 40
                height: 40
                radius: 20
                color: root.checked ? Theme.primary : Theme.onSurface
                opacity: !root.enabled ? 0 : root.down ? 0.12 : root.hovered ? 0.08 : 0
            }
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }
    contentItem: AppText {
        rightPadding: root.indicator.width + (text !== "" ? root.spacing : 0)
        text: root.text
        font: root.font
        color: root.enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
    }
}

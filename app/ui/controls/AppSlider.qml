import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A value between `from` and `to`: AppSlider { from: 0; to: 100; value: player.volume; onMoved: … }
///
/// While it is dragged it shows `valueText`, which is the rounded value unless the screen says otherwise.
T.Slider {
    id: root

    property string valueText: Math.round(value).toString()

    implicitWidth: 200
    implicitHeight: 40
    padding: 10
    hoverEnabled: true

    background: Item {
        Rectangle {
            x: root.leftPadding
            y: (parent.height - height) / 2
            width: root.availableWidth
            height: 4
            radius: 2
            color: root.enabled ? Theme.surfaceContainerHighest : Qt.alpha(Theme.onSurface, 0.12)

            Rectangle {
                width: root.visualPosition * parent.width
                height: parent.height
                radius: 2
                color: root.enabled ? Theme.primary : Qt.alpha(Theme.onSurface, 0.38)
            }
        }
    }
    handle: Rectangle {
        x: root.leftPadding + root.visualPosition * root.availableWidth - width / 2
        y: (root.height - height) / 2
        width: 20
        height: 20
        radius: 10
        color: root.enabled ? Theme.primary : Qt.tint(Theme.surface, Qt.alpha(Theme.onSurface, 0.38))

        Rectangle {
            anchors.centerIn: parent
            z: -1
            width: 36
            height: 36
            radius: 18
            color: Theme.primary
            opacity: root.pressed ? 0.16 : root.hovered && root.enabled ? 0.08 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
        }
        FocusRing {
            control: root
            radius: 13
        }
        AppToolTip {
            text: root.valueText
            visible: root.pressed
            delay: 0
        }
    }
}

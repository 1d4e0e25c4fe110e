import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One of several things of which only one is chosen: AppRadioButton { text: "公开"; checked: page.isPublic }
T.RadioButton {
    id: root

    implicitWidth: implicitContentWidth
    implicitHeight: Math.max(40, implicitContentHeight)
    spacing: 10
    font: Theme.bodyMedium
    hoverEnabled: true
    Accessible.name: text

    KeepsBinding {}

    indicator: Rectangle {
        readonly property color mark: !root.enabled ? Qt.alpha(Theme.onSurface, 0.38)
                                    : root.checked ? Theme.primary : Theme.onSurfaceVariant
        x: 8
        y: (root.height - height) / 2
        width: 20
        height: 20
        radius: 10
        color: "transparent"
        border.width: 2
        border.color: mark

        ChoiceIndicator { control: root }
        Rectangle {
            anchors.centerIn: parent
            width: 10
            height: 10
            radius: 5
            color: parent.mark
            scale: root.checked ? 1 : 0
            Behavior on scale { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
        }
        FocusRing {
            control: root
            radius: 13
        }
    }
    contentItem: AppText {
        leftPadding: 28 + root.spacing
        text: root.text
        font: root.font
        color: root.enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
    }
}

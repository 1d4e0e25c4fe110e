import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the four text buttons share; screens use FilledButton, TonalButton, OutlinedButton or TextButton.
///
/// `iconName` is a Material icon before the text. While `isBusy` a ring turns in its place and the button
/// cannot be pressed. `isDestructive` takes the colours of a warning.
T.Button {
    id: root

    property string iconName
    property bool isBusy: false
    property bool isDestructive: false
    property real radius: Theme.radiusSmall
    property color containerColor: "transparent"
    property color contentColor: Theme.primary
    property color outlineColor: "transparent"
    /// Of the ring that shows the keyboard's focus.
    property color ringColor: Theme.secondary
    readonly property color shownContentColor: enabled ? contentColor : Qt.alpha(Theme.onSurface, 0.38)

    implicitWidth: Math.max(64, implicitContentWidth + leftPadding + rightPadding)
    implicitHeight: 40
    leftPadding: iconName !== "" || isBusy ? 16 : 20
    rightPadding: 20
    font: Theme.labelLarge
    hoverEnabled: true
    Accessible.name: text

    Keys.priority: Keys.BeforeItem
    Keys.onPressed: event => event.accepted = isBusy && event.key === Qt.Key_Space

    EnterPresses {}

    background: Rectangle {
        radius: root.radius
        color: root.enabled || root.containerColor.a === 0 ? root.containerColor
                                                           : Qt.alpha(Theme.onSurface, 0.12)
        border.width: root.outlineColor.a > 0 ? 1 : 0
        border.color: root.enabled ? root.outlineColor : Qt.alpha(Theme.onSurface, 0.12)

        StateLayer {
            control: root
            radius: parent.radius
            color: root.contentColor
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
            border.color: root.ringColor
        }
    }

    contentItem: IconLabel {
        iconName: root.iconName
        isBusy: root.isBusy
        text: root.text
        font: root.font
        color: root.shownContentColor
    }

    MouseArea {
        anchors.fill: parent
        enabled: root.isBusy
        hoverEnabled: true
    }
}

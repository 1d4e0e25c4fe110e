import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the chips share; screens use AssistChip, FilterChip or InputChip.
T.AbstractButton {
    id: root

    property string iconName
    property color containerColor: checked ? Theme.secondaryContainer : "transparent"
    property color contentColor: checked ? Theme.onSecondaryContainer : Theme.onSurfaceVariant
    readonly property color shownContentColor: enabled ? contentColor : Qt.alpha(Theme.onSurface, 0.38)
    /// Room on the right for a button.
    property int trailingWidth: 0

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: 32
    leftPadding: iconName !== "" ? 8 : 14
    rightPadding: 14 + trailingWidth
    font: Theme.bodyMedium
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.name: text

    EnterPresses {}
    KeepsBinding {}

    background: Rectangle {
        radius: Theme.radiusSmall
        color: root.containerColor
        border.width: root.containerColor.a > 0 ? 0 : 1
        border.color: root.enabled ? Theme.outlineVariant : Qt.alpha(Theme.onSurface, 0.12)

        StateLayer {
            control: root
            radius: parent.radius
            color: root.contentColor
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }
    contentItem: IconLabel {
        iconName: root.iconName
        text: root.text
        font: root.font
        color: root.shownContentColor
        iconColor: root.checked || !root.enabled ? root.shownContentColor : Theme.primary
    }
}

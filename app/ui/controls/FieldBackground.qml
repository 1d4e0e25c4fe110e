import QtQuick
import Kivora.Ui

/// The box of AppTextField, AppTextArea and AppComboBox, with the label that makes room for what is typed.
Rectangle {
    id: root

    property string label
    property bool hasFocus: false
    property bool isHovered: false
    property bool hasError: false
    property bool hasOutline: false
    /// The label is small and at the top.
    property bool isRaised: false
    property real textX: 16
    /// How far the label is on its way up. Its size and place follow from it: animated each by itself, they part when
    /// somebody goes through the fields quickly.
    property real lift: isRaised ? 1 : 0

    radius: hasOutline ? 16 : Theme.radiusMedium
    color: hasOutline ? "transparent"
         : !enabled ? Qt.alpha(Theme.onSurface, 0.06)
         : isHovered && !hasFocus ? Qt.tint(Theme.surfaceContainerHighest, Qt.alpha(Theme.onSurface, 0.05))
         : Theme.surfaceContainerHighest
    border.width: hasFocus ? 2 : hasError || hasOutline ? 1 : 0
    border.color: hasError ? Theme.error : hasFocus ? Theme.primary : Theme.outline

    Behavior on lift { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }

    AppText {
        x: root.textX
        y: 8 * root.lift + (1 - root.lift) * (Math.min(root.height, 56) - height) / 2
        width: root.width - x - 16
        text: root.label
        font.pixelSize: Math.round(16 - 4 * root.lift)
        color: !root.enabled ? Qt.alpha(Theme.onSurface, 0.38)
             : root.hasError ? Theme.error
             : root.hasFocus ? Theme.primary : Theme.onSurfaceVariant
    }
}

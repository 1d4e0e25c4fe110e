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

    radius: hasOutline ? 16 : Theme.radiusMedium
    color: hasOutline ? "transparent"
         : !enabled ? Qt.alpha(Theme.onSurface, 0.06)
         : isHovered && !hasFocus ? Qt.tint(Theme.surfaceContainerHighest, Qt.alpha(Theme.onSurface, 0.05))
         : Theme.surfaceContainerHighest
    border.width: hasFocus ? 2 : hasError || hasOutline ? 1 : 0
    border.color: hasError ? Theme.error : hasFocus ? Theme.primary : Theme.outline

    AppText {
        x: root.textX
        y: root.isRaised ? 8 : (Math.min(root.height, 56) - height) / 2
        width: root.width - x - 16
        text: root.label
        font.pixelSize: root.isRaised ? 12 : 16
        color: !root.enabled ? Qt.alpha(Theme.onSurface, 0.38)
             : root.hasError ? Theme.error
             : root.hasFocus ? Theme.primary : Theme.onSurfaceVariant
        Behavior on y { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
        Behavior on font.pixelSize { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
    }
}

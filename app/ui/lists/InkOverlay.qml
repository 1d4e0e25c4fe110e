import QtQuick
import Kivora.Ui

/// The veil over something that can be pressed: it shows pointer, press and keyboard focus.
RoundedBox {
    id: overlay

    property bool isPressed: false
    property bool isHovered: false
    property bool isFocused: false
    property color ink: Theme.onSurface
    readonly property bool isOnColour: !Qt.colorEqual(ink, Theme.onSurface)

    color: Qt.alpha(ink, isPressed ? 0.10 : isFocused ? 0.12 : 0.08)
    // On a coloured surface only what is written there can be told from it, and only with that colour on both sides:
    // at the edge it may be that of the page around.
    anchors.margins: isOnColour && isFocused ? 4 : 0
    borderColor: isOnColour ? ink : Theme.secondary
    borderWidth: isFocused ? 2 : 0
    opacity: isPressed || isFocused || isHovered ? 1 : 0

    Behavior on opacity { NumberAnimation { duration: Motion.duration(Theme.durationShort) } }
}

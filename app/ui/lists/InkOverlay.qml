import QtQuick
import Kivora.Ui

/// The veil over something that can be pressed: it shows pointer, press and keyboard focus.
RoundedBox {
    id: overlay

    property bool isPressed: false
    property bool isHovered: false
    property bool isFocused: false
    property color ink: Theme.onSurface

    color: Qt.alpha(ink, isPressed ? 0.10 : isFocused ? 0.12 : 0.08)
    // On a coloured surface only what is written there can be told from it.
    borderColor: Qt.colorEqual(ink, Theme.onSurface) ? Theme.secondary : ink
    borderWidth: isFocused ? 2 : 0
    opacity: isPressed || isFocused || isHovered ? 1 : 0

    Behavior on opacity { NumberAnimation { duration: Motion.duration(Theme.durationShort) } }
}

pragma Singleton
import QtQuick
import Kivora.Ui

/// The colours over a video, which is dark in every theme.
QtObject {
    readonly property color surface: "black"
    readonly property color content: "white"
    readonly property color quietContent: Qt.alpha(content, 0.6)
    readonly property color disabledContent: Qt.alpha(content, 0.38)
    /// Behind what must be readable on any picture.
    readonly property color badge: Qt.alpha(surface, 0.6)
    /// What slides in over the picture, and the pieces on it.
    readonly property color panel: Qt.alpha("#16171a", 0.98)
    readonly property color card: Qt.alpha(content, 0.06)
    readonly property color chosen: Qt.alpha(content, 0.1)
    readonly property color line: Qt.alpha(content, 0.1)
    /// The theme's own accent, in its light tone.
    readonly property color accent: Theme.isDark ? Theme.primary : Theme.inversePrimary

    readonly property color warning: "#ffb74d"
    readonly property color danger: "#ff6b60"
    readonly property color onAccent: contrastingTextColor(accent)

    /// What can be read on a colour.
    function contrastingTextColor(back: color): color {
        const brightness = 0.299 * back.r + 0.587 * back.g + 0.114 * back.b
        return brightness < 0.55 ? content : Qt.alpha(surface, 0.87)
    }
    function shade(opacity: real): color { return Qt.alpha(surface, opacity) }
}

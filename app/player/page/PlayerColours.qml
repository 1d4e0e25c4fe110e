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
    /// The theme's own accent, in its light tone.
    readonly property color accent: Theme.isDark ? Theme.primary : Theme.inversePrimary

    function shade(opacity: real): color { return Qt.alpha(surface, opacity) }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// Behind what can be pressed over a video, which is dark in every theme.
Rectangle {
    id: root

    required property T.AbstractButton control

    radius: Theme.radiusSmall
    color: "transparent"

    StateLayer {
        control: root.control
        radius: root.radius
        color: PlayerColours.content
    }
    FocusRing {
        anchors.margins: 0
        control: root.control
        radius: root.radius
        border.color: PlayerColours.content
    }
}

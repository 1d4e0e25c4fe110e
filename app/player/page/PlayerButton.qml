import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// What can be pressed over a video, by pointer and keyboard; each kind of it draws its own content.
T.Button {
    id: root

    property color fill: "transparent"
    property real radius: Theme.radiusSmall

    hoverEnabled: true
    // A click leaves the keyboard to the player.
    focusPolicy: Qt.TabFocus
    Accessible.name: text

    EnterPresses {}

    background: PlayerButtonBack {
        control: root
        radius: root.radius
        color: root.fill
        Behavior on color { ColorAnimation { duration: Motion.duration(180) } }
    }
}

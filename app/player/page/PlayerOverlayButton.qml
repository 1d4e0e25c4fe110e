import QtQuick
import Kivora.Player
import Kivora.Ui

/// An icon to press over the video; `text` is its tooltip.
IconButton {
    id: root

    property real radius: height / 2

    contentColor: enabled ? PlayerColours.content : PlayerColours.disabledContent
    isOutlined: false
    // A click leaves the keyboard to the player.
    focusPolicy: Qt.TabFocus

    background: PlayerButtonBack {
        control: root
        radius: root.radius
        color: root.containerColor
    }
}

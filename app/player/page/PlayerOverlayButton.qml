import QtQuick
import Kivora.Ui

/// An icon to press over the video; `text` is its tooltip.
IconButton {
    contentColor: enabled ? PlayerColours.content : PlayerColours.disabledContent
    isOutlined: false
    // A click leaves the keyboard to the player.
    focusPolicy: Qt.TabFocus
}

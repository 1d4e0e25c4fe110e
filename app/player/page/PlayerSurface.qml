import QtQuick
import Kivora.Player
import Kivora.Ui

/// The picture as something to touch, click, drag and turn the wheel over.
MouseArea {
    id: root

    required property VanteloVideoPlayerState player
    property point pressedAt

    hoverEnabled: true
    preventStealing: true

    onPressed: mouse => {
        pressedAt = Qt.point(mouse.x, mouse.y)
        player.requestKeyboardFocus()
        player.gestures.press(mouse.x, mouse.y)
    }
    onPositionChanged: mouse => {
        // While the system moves the window it keeps the release, and this still counts as pressed.
        if (!pressed || !(mouse.buttons & Qt.LeftButton))
            return
        if (!DesktopWindow.isMini) {
            player.gestures.move(mouse.x, mouse.y)
        } else if (Math.abs(mouse.x - pressedAt.x) + Math.abs(mouse.y - pressedAt.y) > 6) {
            // A small window is moved by its picture.
            player.gestures.cancel()
            DesktopWindow.startMove()
        }
    }
    onReleased: player.gestures.release()
    onCanceled: player.gestures.cancel()
    onWheel: wheel => player.levels.changeVolumeBy(wheel.angleDelta.y / 120 * 0.05)
}

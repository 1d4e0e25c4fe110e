import QtQuick
import Kivora.Player

/// The picture as something to touch, click, drag and turn the wheel over.
MouseArea {
    id: root

    required property VanteloVideoPlayerState player

    hoverEnabled: true
    preventStealing: true
    cursorShape: player.isFullscreen && !player.overlay.isShown ? Qt.BlankCursor : Qt.ArrowCursor

    onPressed: mouse => {
        player.requestKeyboardFocus()
        player.gestures.press(mouse.x, mouse.y)
    }
    onPositionChanged: mouse => { if (pressed) player.gestures.move(mouse.x, mouse.y) }
    onReleased: player.gestures.release()
    onCanceled: player.gestures.cancel()
    onWheel: wheel => player.levels.changeVolumeBy(wheel.angleDelta.y / 120 * 0.05)
}

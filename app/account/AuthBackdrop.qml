import QtQuick
import Kivora.Ui

/// Large soft shapes behind the account screen.
Item {
    id: backdrop

    readonly property real shapeSize: Math.max(360, Math.min(width, height) * 0.95)

    clip: true

    LobedShape {
        width: backdrop.shapeSize
        height: width
        x: backdrop.width - width * 0.62
        y: -height * 0.42
        color: Theme.primaryContainer
        opacity: Theme.isDark ? 0.28 : 0.55
    }
    LobedShape {
        width: backdrop.shapeSize * 0.8
        height: width
        x: -width * 0.45
        y: backdrop.height - height * 0.5
        rotation: 20
        color: Theme.tertiaryContainer
        opacity: Theme.isDark ? 0.22 : 0.45
    }
}

import QtQuick
import Kivora.Ui

/// An action of equal weight with its neighbours: OutlinedButton { text: "导出" }
BaseButton {
    contentColor: isDestructive ? Theme.error : Theme.primary
    outlineColor: isDestructive ? Qt.alpha(Theme.error, 0.35) : Theme.outlinedBorder
}

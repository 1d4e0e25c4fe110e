import QtQuick
import Kivora.QuarkPieces
import Kivora.Ui

/// The number of an episode, to be chosen; paler when it was watched.
QuarkChip {
    property bool isWatched: false

    radius: 12
    isOutlined: true
    weight: Font.ExtraBold
    selectedColor: Theme.primary
    selectedTextColor: Theme.onPrimary
    backColor: Theme.surface
    textColor: isWatched ? Theme.onSurfaceVariant : Theme.onSurface
}

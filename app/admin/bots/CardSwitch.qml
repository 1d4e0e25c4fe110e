import Kivora.Ui

/// A switch in a card, in line with what stands around it; the ink reaches a little further.
SwitchTile {
    x: -8
    width: parent.width + 16
    horizontalPadding: 8
    verticalPadding: 8
    radius: Theme.radiusMedium
}

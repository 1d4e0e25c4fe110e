import Kivora.Ui

/// A group of a menu page; its rows are NavMenuTiles.
LabeledSegmentedGroup {
}

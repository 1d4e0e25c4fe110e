pragma Singleton
import QtQuick
import Kivora.Ui

/// The surfaces of cards, tiles and chips, and which of them suits a light or a dark page.
QtObject {
    /// Cards, rows of grouped lists, pressable cards.
    readonly property color card: Theme.surfaceContainerLow
    /// Segments that are not chosen; cards on a dark page.
    readonly property color strongCard: Theme.surfaceContainerHigh
    /// Tags, placeholders, the square behind an icon.
    readonly property color chip: Theme.surfaceContainerHighest
    /// What the service announces, in every theme.
    readonly property color announcement: "#2196F3"
    /// A card that stands out from the page in both brightnesses.
    readonly property color surfaceToneForBrightness: Theme.isDark ? strongCard : card
    /// A card that melts into a dark page.
    readonly property color lightSurfaceTone: Theme.isDark ? Theme.surface : card
}

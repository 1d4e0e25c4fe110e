import QtQuick
import QtQuick.Layouts
import Kivora.PluginsPages
import Kivora.Ui

/// The episodes of the chosen line. The one that plays is marked, and less so while its video is searched for.
AdaptiveGrid {
    id: grid

    required property AnimePlayerPage page

    minimumTileWidth: 64
    maximumColumns: 7
    tileAspectRatio: 2
    model: page.episodes

    FontMetrics {
        id: metrics
        font { family: Theme.labelLarge.family; pixelSize: 13; weight: Font.Bold }
    }

    delegate: PressableCard {
        id: tile

        required property string modelData
        required property int index
        readonly property bool isCurrent: modelData === grid.page.episodeName
        readonly property bool isPlaying: isCurrent && grid.page.videoUrl !== ""

        width: GridView.view.tileWidth
        height: GridView.view.tileHeight
        padding: 6
        radius: 12
        pressedRadius: 8
        color: isPlaying ? Theme.primary : isCurrent ? Theme.primaryContainer : Theme.surfaceContainerHigh
        foreground: isPlaying ? Theme.onPrimary : isCurrent ? Theme.onPrimaryContainer : Theme.onSurface
        accessibleName: modelData
        onClicked: grid.page.playEpisode(index)

        IconLabel {
            // The name comes first where there is no room for both.
            iconName: tile.isPlaying && metrics.advanceWidth(text) + 18 <= tile.availableWidth ? "equalizer" : ""
            iconSize: 14
            spacing: 4
            text: tile.modelData
            font.pixelSize: 13
            font.weight: tile.isCurrent ? Font.Bold : Font.Medium
            color: tile.foreground
        }
    }
}

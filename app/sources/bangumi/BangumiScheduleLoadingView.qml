import QtQuick
import Kivora.Ui

/// Stands where the titles will be.
AdaptiveGrid {
    id: grid

    minimumTileWidth: 100
    tileAspectRatio: 0.5
    spacing: 10
    maximumColumns: 8
    view.interactive: false
    model: 9
    Accessible.role: Accessible.ProgressBar
    Accessible.name: "加载中"

    delegate: Item {
        width: GridView.view.tileWidth
        height: GridView.view.tileHeight
        opacity: 0.55

        SkeletonBlock {
            anchors { top: parent.top; bottom: name.top; bottomMargin: 8 }
            width: parent.width
            cornerRadius: Theme.radiusMedium
        }
        SkeletonBlock {
            id: name
            anchors { bottom: line.top; bottomMargin: 6 }
            width: parent.width
            height: 10
        }
        SkeletonBlock {
            id: line
            anchors.bottom: parent.bottom
            width: 56
            height: 8
        }
    }
}

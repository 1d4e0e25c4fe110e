import QtQuick
import Kivora.Ui

/// Stands for a wall of posters that still loads.
SkeletonShimmer {
    id: wall

    property int columns: 2
    property int count: 8
    readonly property real cellWidth: (width - 12 * (columns - 1)) / columns

    Grid {
        columns: wall.columns
        spacing: 12

        Repeater {
            model: wall.count
            delegate: Column {
                width: wall.cellWidth
                spacing: 8

                SkeletonBlock { width: parent.width; height: width * 9 / 16; cornerRadius: 12 }
                SkeletonBlock { width: parent.width; height: 12 }
                SkeletonBlock { width: 60; height: 10 }
            }
        }
    }
}

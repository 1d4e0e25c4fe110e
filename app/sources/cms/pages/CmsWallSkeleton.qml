import QtQuick
import Kivora.Ui

/// Stands where categories and posters will be.
SkeletonShimmer {
    id: skeleton

    readonly property int columns: Math.max(2, Math.min(6, Math.floor((width - 102) / 180)))
    readonly property real tileWidth: (width - 114) / columns - 12

    clip: true
    Accessible.role: Accessible.ProgressBar
    Accessible.name: "加载中"

    Column {
        x: 12
        y: 12
        spacing: 24

        Repeater {
            model: 15

            SkeletonBlock {
                width: 66
                height: 20
            }
        }
    }
    Grid {
        x: 102
        y: 12
        columns: skeleton.columns
        spacing: 12

        Repeater {
            model: skeleton.columns * 4

            Column {
                spacing: 8

                SkeletonBlock {
                    width: skeleton.tileWidth
                    height: width * 1.5
                    cornerRadius: Theme.radiusMedium
                }
                SkeletonBlock {
                    width: skeleton.tileWidth * 0.7
                    height: 14
                }
            }
        }
    }
}

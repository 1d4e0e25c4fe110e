import QtQuick
import Kivora.Ui

/// Stands where the rules will be.
SkeletonShimmer {
    id: skeleton

    Column {
        topPadding: 8
        spacing: 4

        Repeater {
            model: 6

            Rectangle {
                width: skeleton.width
                height: 76
                radius: Theme.radiusMedium
                color: Tones.card

                SkeletonBlock { x: 16; y: 18; width: 140; height: 16 }
                SkeletonBlock { x: 16; y: 46; width: 200; height: 12 }
                SkeletonBlock { x: parent.width - 88; y: 20; width: 72; height: 36 }
            }
        }
    }
}

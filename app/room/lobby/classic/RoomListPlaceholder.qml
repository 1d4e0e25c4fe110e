import QtQuick
import Kivora.Ui

/// Stands where the cards will be.
Item {
    id: placeholder

    clip: true
    Accessible.role: Accessible.ProgressBar
    Accessible.name: AppStrings.text("加载中", "Loading")

    SkeletonShimmer {
        anchors { fill: parent; margins: 16 }

        Column {
            id: rows

            width: placeholder.width - 32
            spacing: 14

            Repeater {
                model: 6

                Row {
                    spacing: 14

                    SkeletonBlock { width: 88; height: 108; radius: 15 }
                    Column {
                        spacing: 20
                        topPadding: 12

                        SkeletonBlock { width: rows.width - 116; height: 16 }
                        SkeletonBlock { width: 96; height: 12 }
                        SkeletonBlock { width: 130; height: 12 }
                    }
                }
            }
        }
    }
}

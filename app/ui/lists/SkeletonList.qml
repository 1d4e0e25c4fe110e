import QtQuick
import Kivora.Ui

/// Stands where results will be.
Column {
    id: list

    Accessible.role: Accessible.ProgressBar
    Accessible.name: AppStrings.text("加载中", "Loading")

    Repeater {
        model: [0.88, 0.72, 0.92, 0.66, 0.8, 0.75]

        Item {
            id: row

            required property real modelData

            width: list.width
            height: 76

            Column {
                x: 20
                y: 14
                spacing: 8

                Repeater {
                    model: [{ height: 11, share: 1 }, { height: 11, share: 0.6 }, { height: 9, share: 0.4 }]

                    Rectangle {
                        required property var modelData

                        width: (row.width - 40) * row.modelData * modelData.share
                        height: modelData.height
                        radius: 3
                        color: Theme.surfaceContainer
                    }
                }
            }
            Rectangle {
                anchors.bottom: parent.bottom
                width: parent.width
                height: 1
                color: Qt.alpha(Theme.outlineVariant, 0.5)
            }
        }
    }
}

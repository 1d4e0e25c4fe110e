import QtQuick
import Kivora.Core
import Kivora.Ui

/// What a person goes to most, as tiles.
Flow {
    id: grid

    required property var shortcuts
    readonly property int columns: width < 260 ? 2 : Math.max(1, Math.min(5, shortcuts.length))

    spacing: 8

    Repeater {
        model: grid.shortcuts

        TileInk {
            id: shortcut

            required property var modelData

            // A hair less than the share, lest rounding cost the last column.
            width: (grid.width - (grid.columns - 1) * grid.spacing) / grid.columns - 0.01
            verticalPadding: 8
            radius: Theme.radiusLarge
            text: modelData.label
            onClicked: Navigator.show(modelData.page, modelData.arguments)

            Column {
                spacing: 8

                Rectangle {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 48
                    height: 48
                    radius: 16
                    color: Qt.alpha("black", 0.28)

                    Icon {
                        anchors.centerIn: parent
                        name: shortcut.modelData.iconName
                        color: shortcut.modelData.color
                    }
                }
                AppText {
                    width: parent.width
                    text: shortcut.text
                    color: "white"
                    font: Theme.labelMedium
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
            }
        }
    }
}

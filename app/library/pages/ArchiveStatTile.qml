import QtQuick
import Kivora.Ui

/// One number of the viewing archive: its icon, the value with its unit, and what it counts.
Column {
    id: tile

    required property string iconName
    required property string value
    required property string unit
    required property string label

    spacing: 4

    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        name: tile.iconName
        size: 20
        color: Theme.primary
    }
    Item {
        width: tile.width
        height: number.implicitHeight

        // A long number gets smaller rather than cut.
        Row {
            id: line

            anchors.centerIn: parent
            scale: Math.min(1, tile.width / Math.max(1, implicitWidth))
            spacing: 2

            AppText {
                id: number

                text: tile.value
                font.pixelSize: 24
                font.weight: Font.Bold
            }
            AppText {
                anchors.baseline: number.baseline
                text: tile.unit
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
    AppText {
        width: tile.width
        text: tile.label
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
    }
}

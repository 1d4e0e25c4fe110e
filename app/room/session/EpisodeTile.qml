import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One episode of a room.
TileInk {
    id: tile

    required property int number
    required property string name
    required property bool isCurrent

    text: name.trim() || "第" + number + "集"
    horizontalPadding: 24
    verticalPadding: 10
    opacity: enabled ? 1 : 0.5

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 36
            implicitHeight: 36
            radius: 18
            color: tile.isCurrent ? Theme.primary : Tones.chip

            AppText {
                anchors.centerIn: parent
                text: tile.number
                font: Theme.labelLarge
                color: tile.isCurrent ? Theme.onPrimary : Theme.onSurfaceVariant
            }
        }
        AppText {
            Layout.fillWidth: true
            text: tile.text
            font: Theme.bodyLarge
            color: tile.isCurrent ? Theme.primary : Theme.onSurface
        }
        Icon {
            visible: tile.isCurrent
            name: "equalizer"
            size: 20
            color: Theme.primary
        }
    }
}

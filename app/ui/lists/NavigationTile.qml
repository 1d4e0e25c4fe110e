import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A choice that leads on, explained by a line of its own.
TileInk {
    id: tile

    required property string iconName
    required property string title
    required property string subtitle
    property bool isHighlighted: false

    text: title
    padding: 16
    Accessible.description: subtitle

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 16
            color: tile.isHighlighted ? Theme.primaryContainer : Tones.chip

            Icon {
                anchors.centerIn: parent
                name: tile.iconName
                size: 20
                color: tile.isHighlighted ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
            }
        }
        TileText {
            title: tile.title
            titleSize: Theme.titleSmall.pixelSize
            titleWeight: Theme.titleSmall.weight
            subtitle: tile.subtitle
        }
        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }
}

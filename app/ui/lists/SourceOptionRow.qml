import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One of the places where a room's video may come from.
FocusScope {
    id: row

    required property string iconName
    required property string title
    required property string subtitle
    property bool isHighlighted: false

    signal clicked

    implicitWidth: tile.implicitWidth
    implicitHeight: tile.implicitHeight + 8

    Rectangle {
        anchors.fill: tile
        radius: 16
        color: row.isHighlighted ? Theme.primaryContainer : Theme.surfaceContainer

        Behavior on color { ColorAnimation { duration: Theme.durationMedium } }
    }
    TileInk {
        id: tile

        width: row.width
        focus: true
        radius: 16
        text: row.title
        horizontalPadding: 16
        verticalPadding: 14
        Accessible.description: row.subtitle
        onClicked: row.clicked()

        RowLayout {
            spacing: 14

            Icon {
                name: row.iconName
                color: row.isHighlighted ? Theme.onPrimaryContainer : Theme.primary
            }
            TileText {
                title: row.title
                titleSize: 15
                titleWeight: Font.Bold
                titleColor: row.isHighlighted ? Theme.onPrimaryContainer : Theme.onSurface
                subtitle: row.subtitle
                subtitleSize: 13
                subtitleColor: row.isHighlighted ? Qt.alpha(Theme.onPrimaryContainer, 0.8)
                                                 : Theme.onSurfaceVariant
            }
            Icon {
                name: "chevron_right"
                color: row.isHighlighted ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
            }
        }
    }
}

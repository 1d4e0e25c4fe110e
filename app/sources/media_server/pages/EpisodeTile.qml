import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One episode of a season, with its picture and how far it was watched.
TileInk {
    id: tile

    /// As EmbySeriesPage gives it.
    required property var episode
    required property bool isCurrent

    text: episode.label + " " + episode.name
    horizontalPadding: 12
    verticalPadding: 12

    RowLayout {
        spacing: 16

        RemoteImage {
            Layout.preferredWidth: 144
            Layout.preferredHeight: 81
            radius: Theme.radiusSmall
            source: tile.episode.picture
            Accessible.ignored: true
            errorView: Rectangle {
                radius: Theme.radiusSmall
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "tv"
                    isOutlined: true
                    color: Theme.onSurfaceVariant
                }
            }

            AppProgressBar {
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 6 }
                visible: tile.episode.progress > 0
                value: tile.episode.progress
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: tile.episode.label
                font: Theme.titleMedium
                color: tile.isCurrent ? Theme.primary : Theme.onSurface
                Accessible.ignored: true
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: tile.episode.name
                Accessible.ignored: true
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: tile.episode.runTime
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                Accessible.ignored: true
            }
        }
        Icon {
            name: tile.isCurrent ? "play_circle" : "play_arrow"
            color: tile.isCurrent ? Theme.primary : Theme.onSurfaceVariant
        }
    }
}

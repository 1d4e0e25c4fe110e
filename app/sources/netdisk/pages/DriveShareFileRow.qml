import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A video file of a share; pressing it plays it.
TileInk {
    id: row

    required property string fileName
    property string subtitle

    text: fileName
    horizontalPadding: 16
    verticalPadding: 12
    Accessible.description: subtitle

    contentItem: RowLayout {
        spacing: 12

        Icon {
            name: "movie"
            color: Theme.primary
        }
        ColumnLayout {
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: row.fileName
                font: Theme.bodyLarge
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.subtitle
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        Icon {
            name: "play_arrow"
            color: Theme.onSurfaceVariant
        }
    }
}

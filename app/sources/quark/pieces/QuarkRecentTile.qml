import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// A folder that the search of the drive has found.
PressableCard {
    id: card

    required property var folder
    property string query

    radius: 18
    padding: 12
    accessibleName: folder.title

    RowLayout {
        spacing: 14

        QuarkThumbnail {
            implicitWidth: 128
            implicitHeight: 72
            radius: 12
            entry: facts.stats.cover
            iconName: "folder"
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            QueryHighlightText {
                Layout.fillWidth: true
                content: card.folder.title
                query: card.query
                maximumLineCount: 2
                font.pixelSize: 14
                font.weight: Font.Bold
            }
            Flow {
                Layout.fillWidth: true
                visible: card.folder.labels.length > 0
                spacing: 6

                Repeater {
                    model: card.folder.labels
                    delegate: PillBadge {
                        required property string modelData

                        text: modelData
                        color: Theme.secondaryContainer
                        textColor: Theme.onSecondaryContainer
                    }
                }
            }
            AppText {
                Layout.fillWidth: true
                visible: facts.stats.lastWatched !== ""
                text: "上次看到 " + facts.stats.lastWatched
                color: Theme.primary
                font.pixelSize: 12
                font.weight: Font.Bold
            }
        }
        Icon {
            name: "chevron_right"
            color: Theme.onSurfaceVariant
        }
    }

    data: QuarkFolderFacts {
        id: facts

        folder: card.folder
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// A folder with what its videos come to.
PressableCard {
    id: card

    required property var folder

    radius: 16
    padding: 10
    accessibleName: folder.name + " " + facts.status

    RowLayout {
        spacing: 12

        QuarkThumbnail {
            implicitWidth: 112
            implicitHeight: 63
            radius: 10
            entry: facts.stats.cover
            iconName: "folder"
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: card.folder.name
                font.pixelSize: 14
                font.weight: Font.Bold
            }
            AppText {
                Layout.fillWidth: true
                text: facts.status
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: facts.lastWatched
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

    data: [
        QuarkFolderFacts {
            id: facts
            folder: card.folder
        }
    ]
}

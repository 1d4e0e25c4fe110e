import QtQuick
import Kivora.Quark
import Kivora.QuarkPieces

/// A folder that holds one title, on the wall of a folder.
QuarkPoster {
    id: tile

    required property var entry

    title: entry.title
    meta: facts.tags
    picture: Item {
        anchors.fill: parent

        QuarkThumbnail {
            anchors.fill: parent
            radius: 12
            entry: facts.stats.cover
        }
        QuarkCornerBadge {
            anchors { left: parent.left; top: parent.top; margins: 7 }
            text: facts.badge
        }
    }

    data: QuarkFolderFacts {
        id: facts

        folder: tile.entry
    }
}

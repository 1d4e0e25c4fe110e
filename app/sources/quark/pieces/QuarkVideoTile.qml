import QtQuick
import Kivora.Quark
import Kivora.QuarkPieces

/// One video on the wall of the video library.
QuarkPoster {
    id: tile

    required property var entry

    title: entry.title
    meta: entry.meta
    titleLines: 2
    picture: QuarkVideoPicture {
        anchors.fill: parent
        entry: tile.entry
    }
}

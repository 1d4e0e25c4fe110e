import QtQuick
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// A video's picture with its length and how much of it was watched. One that was seen to the end is paler.
Item {
    id: picture

    property quarkEntry entry
    property real radius: 12
    property real stripHeight: 3
    /// What stands in the corner below; the video's length when nothing else is said.
    property string corner: entry.clock

    Item {
        anchors.fill: parent
        opacity: picture.entry.isWatched ? 0.55 : 1
        layer.enabled: picture.entry.progress > 0
        layer.effect: RoundedLayer { radius: picture.radius }

        QuarkThumbnail {
            anchors.fill: parent
            radius: picture.radius
            entry: picture.entry
        }
        QuarkProgressStrip {
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: picture.stripHeight
            progress: picture.entry.progress
        }
    }
    QuarkCornerBadge {
        anchors { right: parent.right; bottom: parent.bottom; margins: 6 }
        text: picture.corner
    }
}

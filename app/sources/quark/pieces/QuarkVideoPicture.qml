import QtQuick
import Kivora.QuarkPieces

/// A video's picture with its length and how much of it was watched. One that was seen to the end is paler.
Item {
    id: picture

    required property var entry
    property real radius: 12
    property real stripHeight: 3
    /// What stands in the corner below; the video's length when nothing else is said.
    property string corner: entry.clock

    QuarkThumbnail {
        anchors.fill: parent
        radius: picture.radius
        opacity: picture.entry.isWatched ? 0.55 : 1
        entry: picture.entry
    }
    QuarkCornerBadge {
        anchors { right: parent.right; bottom: parent.bottom; margins: 6; bottomMargin: 6 + strip.room }
        text: picture.corner
    }
    // Inside the round corners.
    QuarkProgressStrip {
        id: strip

        readonly property real room: visible ? height + 2 : 0

        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: picture.radius / 2
            bottomMargin: picture.radius > 0 ? 4 : 0
        }
        height: picture.stripHeight
        radius: picture.radius > 0 ? height / 2 : 0
        progress: picture.entry.progress
    }
}

import QtQuick
import Kivora.Player

/// A bar at an edge of the video that slides in and out: `shown` goes from 0 to 1.
Item {
    id: root

    property real shown: 1
    property bool isTop: false
    default property alias content: body.data

    implicitHeight: body.childrenRect.height
    clip: true

    Item {
        id: body
        width: parent.width
        height: parent.height
        y: (root.isTop ? -1 : 1.2) * (1 - root.shown) * height
    }
    // On its way another part of the bar lies under the pointer than the one that is meant: a click for full
    // screen would seek to the end of the film.
    MouseArea {
        anchors.fill: parent
        enabled: root.shown > 0 && root.shown < 1
    }
}

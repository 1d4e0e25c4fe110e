import QtQuick
import Kivora.Ui

/// The shadow below something that floats: it fills its parent, drawn under it. `blur` is how far it fades out,
/// `drop` how far down it falls.
Item {
    id: shadow

    property real radius: 12
    property real blur: 8
    property real drop: 2
    property real strength: 0.22
    // One step for two pixels of the blur looks smooth.
    readonly property int steps: Math.max(4, Math.round(blur / 2))

    anchors.fill: parent
    z: -1

    Repeater {
        model: shadow.steps
        Rectangle {
            required property int index
            /// From the outermost, which reaches half of the blur beyond the edge.
            readonly property real reach: shadow.blur * (0.5 - index / shadow.steps)

            anchors { fill: parent; margins: -reach; topMargin: shadow.drop - reach; bottomMargin: -shadow.drop - reach }
            radius: Math.max(0, shadow.radius + reach)
            color: Theme.shadow
            opacity: shadow.strength * 1.6 / shadow.steps
        }
    }
}

import QtQuick
import Kivora.Ui

/// The shadow below something that floats: it fills its parent, drawn under it. `blur` is how far it fades out,
/// `drop` how far down it falls. In a colour of its own it is a glow.
Item {
    id: shadow

    property real radius: 12
    property real blur: 10
    property real drop: 2
    property real strength: 0.2
    property color color: Theme.shadow
    readonly property int steps: Math.max(6, Math.round(blur / 2))

    anchors.fill: parent
    z: -1

    Repeater {
        model: shadow.steps
        Rectangle {
            required property int index
            /// The outermost reaches farthest and is the faintest.
            readonly property real reach: shadow.blur * (0.7 - index / shadow.steps)

            anchors { fill: parent; margins: -reach; topMargin: shadow.drop - reach; bottomMargin: -shadow.drop - reach }
            radius: Math.max(0, shadow.radius + reach)
            color: shadow.color
            opacity: shadow.strength * 2 * (index + 1) / (shadow.steps * (shadow.steps + 1))
        }
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A rounded surface around one child. A child that reaches into the corners (a small padding) is cut off
/// there.
T.Control {
    id: card

    default property alias child: card.contentItem
    property real radius: Theme.radiusCard
    property color color: Tones.card

    // From a larger padding on, even the corners of the child lie inside the round ones.
    readonly property bool reachesCorners: Math.min(leftPadding, rightPadding, topPadding, bottomPadding) < 0.3 * radius

    padding: 16
    layer.enabled: reachesCorners
    layer.effect: RoundedLayer { radius: card.radius }
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    background: Rectangle {
        radius: card.radius
        color: card.color

        Behavior on radius { NumberAnimation { duration: Motion.duration(200) } }
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A rounded surface around one child.
T.Control {
    id: card

    default property alias child: card.contentItem
    property real radius: Theme.radiusCard
    property color color: Tones.card

    padding: 16
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    background: Rectangle {
        radius: card.radius
        color: card.color

        Behavior on radius { NumberAnimation { duration: Motion.duration(200) } }
    }
}

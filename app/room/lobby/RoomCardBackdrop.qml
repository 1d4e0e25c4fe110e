import QtQuick
import Kivora.Ui

/// The colours of the cover, softly, behind the whole card.
Item {
    id: backdrop

    required property string cover
    property real radius: 0

    layer.enabled: true
    layer.effect: RoundedLayer { radius: backdrop.radius }

    // A picture of a few pixels, drawn large, is as soft as a blurred one and costs nothing while scrolling.
    RemoteImage {
        readonly property real factor: 24

        width: Math.ceil(backdrop.width / factor)
        height: Math.ceil(backdrop.height / factor)
        source: backdrop.cover
        placeholder: nothing
        errorView: nothing
        Accessible.ignored: true
        transformOrigin: Item.TopLeft
        transform: Scale {
            xScale: backdrop.width / Math.ceil(backdrop.width / 24)
            yScale: backdrop.height / Math.ceil(backdrop.height / 24)
        }
    }
    Component {
        id: nothing
        Item {}
    }
    Rectangle {
        anchors.fill: parent
        color: Qt.alpha(Tones.card, 0.72)
    }
}

import QtQuick
import Kivora.Ui

/// The colours of the cover, softly, behind the whole card.
Item {
    id: backdrop

    required property string cover
    property real radius: 0

    RemoteImage {
        anchors.fill: parent
        radius: backdrop.radius
        softness: 24
        source: backdrop.cover
        placeholder: nothing
        errorView: nothing
        Accessible.ignored: true
    }
    Component {
        id: nothing
        Item {}
    }
    RoundedBox {
        anchors.fill: parent
        radius: backdrop.radius
        color: Qt.alpha(Tones.card, 0.72)
    }
}

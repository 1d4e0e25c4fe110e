import QtQuick
import Kivora.Ui

/// The logo that a media server gives itself, or a sign in its place.
RemoteImage {
    id: logo

    readonly property Component sign: Rectangle {
        radius: Theme.radiusSmall
        color: Theme.secondaryContainer

        Icon {
            anchors.centerIn: parent
            name: "dns"
            size: logo.height * 0.55
            color: Theme.onSecondaryContainer
        }
    }

    implicitWidth: 44
    implicitHeight: 44
    radius: Theme.radiusSmall
    isCropped: false
    placeholder: sign
    errorView: sign
    Accessible.ignored: true
}

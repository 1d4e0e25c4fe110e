import QtQuick
import Kivora.Ui

/// Lies over a page that cannot be used until something has come.
Rectangle {
    id: veil

    required property string text

    color: Qt.alpha(Theme.scrim, 0.28)
    Accessible.role: Accessible.ProgressBar
    Accessible.name: text

    MouseArea {
        anchors.fill: parent
        hoverEnabled: true
        onWheel: event => event.accepted = true
    }
    SurfaceCard {
        anchors.centerIn: parent
        padding: 24
        color: Theme.surfaceContainerHigh

        Column {
            spacing: 16

            LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: veil.text
            }
        }
    }
}

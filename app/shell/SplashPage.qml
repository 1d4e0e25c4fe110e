import QtQuick
import Kivora.Ui

/// While the client finds out who is signed in.
AppPage {
    id: splash

    hasBar: false
    title: "Kivora"

    Column {
        anchors.centerIn: parent
        spacing: 16

        AppIcon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 64
        }
        ProgressRing {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 32
        }
    }
}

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

        Image {
            anchors.horizontalCenter: parent.horizontalCenter
            source: "qrc:/qt/qml/Kivora/Ui/assets/icon/ic_launcher.png"
            width: 64
            height: 64
            mipmap: true
            Accessible.ignored: true
        }
        ProgressRing {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 32
        }
    }
}

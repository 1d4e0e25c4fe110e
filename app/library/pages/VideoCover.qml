import QtQuick
import Kivora.Ui

/// Lies over the player until the person wants to see the video.
Item {
    id: cover

    property alias source: picture.source

    signal played

    RemoteImage {
        id: picture

        anchors.fill: parent
        visible: source !== ""
        errorView: Item {}
    }
    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.alpha(Theme.scrim, 0.1) }
            GradientStop { position: 1; color: Qt.alpha(Theme.scrim, 0.7) }
        }
    }
    MouseArea {
        anchors.fill: parent
        onClicked: cover.played()
    }
    IconButton {
        anchors.centerIn: parent
        size: 72
        iconSize: 36
        iconName: "play_arrow"
        text: AppStrings.text("播放", "Play")
        containerColor: Qt.alpha(Theme.scrim, 0.5)
        contentColor: "white"
        onClicked: cover.played()
    }
}

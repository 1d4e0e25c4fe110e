import QtQuick
import Kivora.Player
import Kivora.Ui

/// The third of the picture that was tapped twice: it counts the seconds of further taps.
Item {
    id: root

    required property TapSeek seek
    property bool isForward: false

    opacity: seek.isShown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: root.seek.isShown ? 150 : 300 } }

    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: PlayerColours.shade(root.isForward ? 0 : 0.6) }
            GradientStop { position: 1; color: PlayerColours.shade(root.isForward ? 0.6 : 0) }
        }
    }
    Column {
        anchors.centerIn: parent
        spacing: 8

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            name: root.isForward ? "fast_forward" : "fast_rewind"
            size: 32
            color: PlayerColours.content
        }
        AppText {
            // The amount stays to be read while it fades.
            property int seconds: 0
            Binding on seconds { when: root.seek.isShown; value: root.seek.seconds; restoreMode: Binding.RestoreNone }
            anchors.horizontalCenter: parent.horizontalCenter
            text: root.isForward ? AppStrings.text("快进" + seconds + "秒", seconds + " s forward")
                                 : AppStrings.text("快退" + seconds + "秒", seconds + " s back")
            color: PlayerColours.content
            font.pixelSize: 13
        }
    }
    MouseArea {
        anchors.fill: parent
        enabled: root.seek.isShown
        onPressed: root.seek.tap()
    }
}

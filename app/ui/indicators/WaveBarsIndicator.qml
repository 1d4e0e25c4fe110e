import QtQuick
import Kivora.Ui

/// Four bars that dance beside what is playing: WaveBarsIndicator { size: 24 }
Item {
    id: root

    property int size: 24
    property color color: Theme.primary

    implicitWidth: size + 16
    implicitHeight: size + 16
    Accessible.ignored: true

    FrameAnimation {
        id: ticker
        running: true
        // Each step draws the whole window anew: nobody pays for that behind another program.
        paused: !sight.isSeen || !root.Window.active
    }
    Sight { id: sight; item: root }
    Row {
        anchors.centerIn: parent
        height: root.size
        spacing: root.size / 15

        Repeater {
            model: 4

            Rectangle {
                readonly property real speed: Math.random()
                readonly property real phase: Math.random()
                readonly property real wave: Math.sin(4 * (ticker.elapsedTime * (speed + 1) + phase))

                anchors.bottom: parent.bottom
                width: root.size / 5
                height: ((wave + 1) * 0.35 + 0.3) * root.size
                radius: root.size / 16
                color: root.color
            }
        }
    }
}

import QtQuick
import Kivora.Ui

/// A clock face with a hand to drag: the hours of a day in two rings, or the minutes of an hour.
Item {
    id: face

    required property bool isMinutes
    required property int value

    readonly property real outerRing: width / 2 - 24
    readonly property real innerRing: width / 2 - 60
    readonly property bool isInner: !isMinutes && value >= 12
    readonly property real handAngle: (isMinutes ? value / 60 : value % 12 / 12) * 2 * Math.PI
    readonly property real handLength: isInner ? innerRing : outerRing

    signal moved(value: int)
    /// The pointer was released on the value.
    signal chosen

    function valueAt(x: real, y: real): int {
        const right = x - width / 2
        const up = height / 2 - y
        const turn = (Math.atan2(right, up) / (2 * Math.PI) + 1) % 1
        if (isMinutes)
            return Math.round(turn * 60) % 60
        const isInside = Math.hypot(right, up) < (outerRing + innerRing) / 2
        return Math.round(turn * 12) % 12 + (isInside ? 12 : 0)
    }

    width: 256
    height: 256
    Accessible.ignored: true

    Rectangle {
        anchors.fill: parent
        radius: width / 2
        color: Theme.surfaceContainerHighest
    }
    Rectangle {
        x: face.width / 2 - 1
        y: face.height / 2 - height
        width: 2
        height: face.handLength
        color: Theme.primary
        antialiasing: true
        transformOrigin: Item.Bottom
        rotation: face.handAngle * 180 / Math.PI
    }
    Rectangle {
        anchors.centerIn: parent
        width: 8
        height: 8
        radius: 4
        color: Theme.primary
    }
    Rectangle {
        x: face.width / 2 + Math.sin(face.handAngle) * face.handLength - width / 2
        y: face.height / 2 - Math.cos(face.handAngle) * face.handLength - height / 2
        width: 40
        height: 40
        radius: 20
        color: Theme.primary

        Rectangle {
            anchors.centerIn: parent
            visible: face.isMinutes && face.value % 5
            width: 4
            height: 4
            radius: 2
            color: Theme.onPrimary
        }
    }

    Repeater {
        model: face.isMinutes ? 12 : 24
        AppText {
            required property int index
            readonly property int number: face.isMinutes ? index * 5 : index
            readonly property real angle: index % 12 / 12 * 2 * Math.PI
            readonly property real ring: index < 12 ? face.outerRing : face.innerRing

            x: face.width / 2 + Math.sin(angle) * ring - width / 2
            y: face.height / 2 - Math.cos(angle) * ring - height / 2
            text: String(number).padStart(index === 0 || face.isMinutes ? 2 : 1, "0")
            font: index < 12 ? Theme.bodyLarge : Theme.bodySmall
            color: number === face.value ? Theme.onPrimary : index < 12 ? Theme.onSurface : Theme.onSurfaceVariant
        }
    }

    MouseArea {
        anchors.fill: parent
        preventStealing: true
        onPressed: mouse => face.moved(face.valueAt(mouse.x, mouse.y))
        onPositionChanged: mouse => face.moved(face.valueAt(mouse.x, mouse.y))
        onReleased: face.chosen()
    }
}

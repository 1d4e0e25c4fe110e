import QtQuick
import Kivora.Ui

/// Two people side by side, held together by a heart.
Item {
    id: pair

    required property string firstName
    required property string firstAvatar
    required property string secondName
    required property string secondAvatar
    property real size: 64
    /// From the left edge of the first to that of the second.
    property real shift: 80
    property real heartSize: 28
    property real ringWidth: 3
    property color ground: Tones.card

    implicitWidth: shift + size
    implicitHeight: size

    Avatar {
        size: pair.size
        name: pair.firstName
        source: pair.firstAvatar
        ringWidth: pair.ringWidth
        ringColor: pair.ground
    }
    Avatar {
        x: pair.shift
        size: pair.size
        name: pair.secondName
        source: pair.secondAvatar
        color: Tones.couple
        textColor: "white"
        ringWidth: pair.ringWidth
        ringColor: pair.ground
    }
    Rectangle {
        x: (pair.shift + pair.size - width) / 2
        y: (pair.size - height) / 2
        width: pair.heartSize
        height: width
        radius: width / 2
        color: Tones.couple
        border { width: 2; color: pair.ground }

        Icon {
            anchors.centerIn: parent
            name: "favorite"
            size: Math.round(pair.heartSize / 2)
            color: "white"
        }
    }
}

import QtQuick
import Kivora.Ui

/// The picture of a downloaded video, or a sign of where it came from.
RemoteImage {
    id: cover

    /// "server", "drive" or "plain".
    required property string from

    readonly property real lightness: Theme.isDark ? 0.72 : 0.45
    readonly property color tint: from === "server" ? Qt.hsla(0.65, 0.5, lightness, 1)
                                : from === "drive" ? Qt.hsla(0.38, 0.5, lightness, 1) : Theme.primary
    readonly property string sign: from === "server" ? "movie" : from === "drive" ? "cloud" : "play_arrow"

    readonly property Component stand: Rectangle {
        radius: cover.radius
        clip: true
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.alpha(cover.tint, 0.10) }
            GradientStop { position: 1; color: Qt.alpha(cover.tint, 0.26) }
        }

        Icon {
            anchors { right: parent.right; bottom: parent.bottom; margins: -8 }
            name: cover.sign
            size: parent.height
            color: Qt.alpha(cover.tint, 0.14)
        }
        Rectangle {
            anchors.centerIn: parent
            width: 28
            height: 28
            radius: 14
            color: Qt.alpha(cover.tint, 0.18)

            Icon {
                anchors.centerIn: parent
                name: cover.sign
                size: 16
                color: cover.tint
            }
        }
    }

    radius: Theme.radiusSmall
    placeholder: stand
    errorView: stand
    Accessible.ignored: true
}

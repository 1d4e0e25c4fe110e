import QtQuick
import Kivora.Ui

/// The picture of what was found, with a few words on it.
Item {
    id: cover

    required property string source
    /// A tall one is shown whole, over its own colours.
    required property bool isWhole
    required property var badges

    implicitHeight: Math.min(width * 9 / 16, 360)

    RemoteImage {
        anchors.fill: parent
        radius: Theme.radiusCard
        source: cover.source
        softness: cover.isWhole ? 12 : 1
        placeholder: sign
        errorView: sign
        Accessible.ignored: true
    }
    RemoteImage {
        anchors { fill: parent; margins: 12 }
        visible: cover.isWhole && status !== PictureItem.Error
        source: visible || cover.isWhole ? cover.source : ""
        isCropped: false
        Accessible.ignored: true
    }
    Component {
        id: sign

        Rectangle {
            radius: Theme.radiusCard
            color: Tones.chip

            Icon {
                anchors.centerIn: parent
                name: "movie"
                isOutlined: true
                size: 48
                opacity: 0.6
            }
        }
    }
    Row {
        anchors { left: parent.left; bottom: parent.bottom; margins: 12 }
        spacing: 6

        Repeater {
            model: cover.badges

            PillBadge {
                required property string modelData

                text: modelData
            }
        }
    }
}

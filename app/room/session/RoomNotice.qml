import QtQuick
import Kivora.Player
import Kivora.Ui

/// One short message over a room.
Item {
    id: notice

    required property string text
    required property string icon
    /// "", "success", "error" or "loading"
    required property string style
    readonly property bool isLoading: style === "loading"

    signal expired

    implicitHeight: box.height
    Accessible.role: Accessible.AlertMessage
    Accessible.name: text

    Timer {
        running: true
        interval: notice.isLoading ? 1000 : 2000
        onTriggered: notice.expired()
    }
    ParallelAnimation {
        running: true

        NumberAnimation {
            target: box
            property: "opacity"
            from: 0
            to: 1
            duration: Motion.duration(300)
        }
        NumberAnimation {
            target: box
            property: "y"
            from: -20
            to: 0
            duration: Motion.duration(300)
            easing.type: Easing.OutCubic
        }
    }
    Rectangle {
        id: box

        width: Math.min(parent.width, row.implicitWidth + 32)
        height: row.height + 20
        radius: Theme.radiusMedium
        color: notice.style === "success" ? Qt.alpha("#2E7D32", 0.9)
             : notice.style === "error" ? Qt.alpha("#C62828", 0.9) : PlayerColours.shade(0.85)

        Row {
            id: row

            x: 16
            anchors.verticalCenter: parent.verticalCenter
            spacing: 8

            ProgressRing {
                anchors.verticalCenter: parent.verticalCenter
                visible: notice.isLoading
                size: 16
                color: PlayerColours.content
            }
            Icon {
                anchors.verticalCenter: parent.verticalCenter
                visible: !notice.isLoading && notice.icon !== ""
                name: notice.icon
                size: 16
                color: PlayerColours.content
            }
            AppText {
                width: Math.min(implicitWidth, notice.width - 32 - (notice.isLoading || notice.icon ? 24 : 0))
                text: notice.text
                color: PlayerColours.content
                font.pixelSize: 14
                font.weight: Font.Medium
                wrapMode: Text.Wrap
            }
        }
    }
}

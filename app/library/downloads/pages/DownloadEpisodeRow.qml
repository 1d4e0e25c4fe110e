import QtQuick
import QtQuick.Layouts
import Kivora.DownloadsPages
import Kivora.Ui

/// One episode: how far it is, and what can be done with it now.
TileInk {
    id: row

    /// A DownloadEpisodeTile.
    required property var tile
    required property DownloadRecordCard card

    readonly property bool isDownloading: tile.state === "downloading"
    readonly property bool isCompleted: tile.state === "completed"
    readonly property bool isStopped: tile.state === "paused" || tile.state === "failed"
    readonly property color tint: ({
        downloading: Theme.tertiary,
        resolving: Theme.tertiary,
        completed: Theme.primary,
        failed: Theme.error,
        paused: Tones.urgent
    })[tile.state] ?? Theme.onSurfaceVariant

    padding: 8
    rightPadding: 10
    radius: 12
    isTappable: isCompleted
    text: `${tile.name}，${tile.statusText}`
    onClicked: card.play(tile.number)

    RowLayout {
        spacing: 12

        Item {
            Layout.preferredWidth: 24
            Layout.preferredHeight: 24

            ProgressRing {
                anchors.centerIn: parent
                visible: row.isDownloading || row.tile.state === "resolving"
                size: 20
                value: row.isDownloading ? row.tile.progress : -1
                color: row.tint
            }
            Icon {
                anchors.centerIn: parent
                name: ({ completed: "check_circle", failed: "error", paused: "pause_circle",
                         downloading: "", resolving: "" })[row.tile.state] ?? "schedule"
                size: 20
                color: row.tint
            }
        }
        ColumnLayout {
            Layout.fillHeight: false
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: row.tile.name
                font.pixelSize: 14
                font.weight: row.isCompleted ? Font.Medium : Font.Normal
                color: row.isCompleted ? Theme.onSurface : Theme.onSurfaceVariant
                Accessible.ignored: true
            }
            AppProgressBar {
                Layout.fillWidth: true
                visible: row.isDownloading
                implicitHeight: 3
                value: row.tile.progress
                barColor: row.tint
            }
            AppText {
                Layout.fillWidth: true
                text: row.tile.statusText
                font: Theme.bodySmall
                color: row.tint
                Accessible.ignored: true
            }
        }
        Icon {
            Layout.leftMargin: 8
            Layout.rightMargin: 8
            visible: row.isCompleted
            name: "play_arrow"
            size: 20
            color: Theme.primary
        }
        // One button in turn for both, so that the keyboard stays where it is.
        IconButton {
            visible: row.isDownloading || row.isStopped
            size: 36
            iconSize: 20
            iconName: row.isDownloading ? "pause" : row.tile.state === "failed" ? "refresh" : "play_arrow"
            text: row.isDownloading ? "暂停" : row.tile.state === "failed" ? "重试" : "继续"
            onClicked: {
                if (row.isDownloading)
                    row.card.pause(row.tile.number)
                else
                    row.card.resume(row.tile.number)
            }
        }
        IconButton {
            visible: !row.isDownloading
            size: 36
            iconSize: 18
            iconName: "close"
            text: "删除"
            onClicked: row.card.remove(row.tile.number)
        }
    }
}

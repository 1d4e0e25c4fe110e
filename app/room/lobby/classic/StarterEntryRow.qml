import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One video that a room can be tried with.
Item {
    id: row

    required property var entry
    readonly property string name: String(entry.name ?? "")
    readonly property string cover: String(entry.cover ?? "")
    readonly property Component letters: Rectangle {
        radius: 8
        color: Theme.surfaceContainerHighest

        AppText {
            anchors.centerIn: parent
            text: [...row.name].slice(0, 2).join("") || "片"
            font.weight: Font.Bold
        }
    }

    signal chosen

    implicitHeight: box.height + 10

    SurfaceCard {
        id: box

        width: row.width
        radius: 14
        padding: 9

        RowLayout {
            spacing: 12

            RemoteImage {
                Layout.preferredWidth: 44
                Layout.preferredHeight: 60
                radius: 8
                source: row.cover
                placeholder: row.letters
                errorView: row.letters
                Accessible.ignored: true
            }
            TileText {
                title: row.name
                subtitle: String(row.entry.desc ?? "")
            }
            OutlinedButton {
                text: "开个房间"
                onClicked: row.chosen()
            }
        }
    }
}

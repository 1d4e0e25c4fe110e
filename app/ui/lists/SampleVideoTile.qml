import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A video that anybody may try a room with.
TileInk {
    id: tile

    /// With the texts "name", "desc" and "cover"; any may be missing.
    required property var item
    readonly property string name: String(item.name ?? "")
    readonly property string description: String(item.desc ?? "")
    readonly property string cover: String(item.cover ?? "")
    readonly property Component fallback: Rectangle {
        radius: 8
        color: Theme.surfaceContainer

        AppText {
            anchors.centerIn: parent
            text: [...tile.name][0] ?? "片"
            font.weight: Font.Bold
            color: Theme.onSurfaceVariant
        }
    }

    text: name
    horizontalPadding: 4
    verticalPadding: 6
    radius: 8
    Accessible.description: description

    RowLayout {
        spacing: 12

        RemoteImage {
            Layout.preferredWidth: 54
            Layout.preferredHeight: 40
            radius: 8
            isCropped: true
            source: tile.cover
            placeholder: tile.fallback
            errorView: tile.fallback
        }
        TileText {
            title: tile.name
            titleWeight: Font.Normal
            subtitle: tile.description
            subtitleLines: 2
        }
        TonalButton {
            text: "开房"
            onClicked: tile.clicked()
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.Ui
import Kivora.Webdav

/// A file or a folder, with the button for what one would do with it next.
TileInk {
    id: row

    required property int index
    required property string name
    required property string detail
    required property string kind
    readonly property bool isFolder: kind === "folder"
    /// Folders offer a room of their videos.
    property bool canMakeRoom: false

    signal roomRequested

    text: name
    radius: 16
    horizontalPadding: 12
    verticalPadding: 10
    Accessible.description: detail

    contentItem: RowLayout {
        spacing: 14

        FileKindIcon {
            id: picture
            kind: row.kind
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: row.name
                font.pixelSize: 15
                font.weight: row.isFolder ? Font.DemiBold : Font.Normal
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                Layout.fillWidth: true
                text: row.detail
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
        }
        IconButton {
            readonly property bool offersRoom: row.isFolder && row.canMakeRoom

            iconName: offersRoom ? "more_vert" : ({ folder: "chevron_right", video: "play_arrow", other: "info" })[row.kind] ?? picture.iconName
            text: offersRoom ? "更多操作" : row.isFolder ? "进入文件夹" : row.kind === "video" ? "播放" : "打开"
            onClicked: offersRoom ? row.roomRequested() : row.clicked()
        }
    }
    data: LongPress {
        enabled: row.isFolder
        onRequested: row.roomRequested()
    }
}

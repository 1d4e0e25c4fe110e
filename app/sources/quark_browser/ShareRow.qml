import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// A folder or file of a share.
TileInk {
    id: row

    required property QuarkSharePage page
    required property string name
    required property string path
    required property int depth
    required property bool isFolder
    required property int count
    required property int item
    required property bool isOpen

    readonly property bool isVideo: !isFolder && page.isVideo(item)
    readonly property string size: isFolder ? "" : page.sizeOf(item)
    readonly property bool hasSubtitle: !isFolder && page.hasSubtitle(item)

    text: name
    radius: 12
    isTappable: isFolder || isVideo
    leftPadding: 12 + 16 * depth
    rightPadding: 12
    verticalPadding: 10
    Accessible.description: size + (hasSubtitle ? " 字幕" : "")
    onClicked: isFolder ? page.tree.toggle(path) : page.play(item)

    data: Rectangle {
        anchors.fill: parent
        z: -1
        visible: row.isFolder && row.isOpen
        radius: 12
        color: Qt.alpha(Theme.primary, 0.08)
    }
    contentItem: RowLayout {
        spacing: 12

        Icon {
            name: !row.isFolder ? row.page.iconOf(row.item) : row.isOpen ? "folder_open" : "folder"
            color: row.isFolder || row.isVideo ? Theme.primary : Theme.onSurfaceVariant
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: row.name
                font.pixelSize: 14
                font.weight: row.isFolder ? Font.Bold : Font.Normal
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            RowLayout {
                visible: row.size !== "" || row.hasSubtitle
                spacing: 4

                AppText {
                    visible: text !== ""
                    text: row.size + (row.size !== "" && row.hasSubtitle ? " ·" : "")
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
                Icon {
                    visible: row.hasSubtitle
                    name: "closed_caption"
                    size: 16
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    visible: row.hasSubtitle
                    text: "字幕"
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
            }
        }
        AppText {
            visible: !row.isVideo
            text: row.isFolder ? row.count + "项" : row.page.typeOf(row.item)
            color: Theme.onSurfaceVariant
            font.pixelSize: 14
            font.weight: row.isFolder ? Font.Normal : Font.Bold
        }
        Icon {
            visible: row.isFolder || row.isVideo
            name: row.isVideo ? "play_circle" : row.isOpen ? "expand_less" : "expand_more"
            color: row.isVideo ? Theme.primary : Theme.onSurfaceVariant
        }
    }
}

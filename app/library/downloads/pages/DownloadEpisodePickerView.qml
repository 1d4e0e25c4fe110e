import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.DownloadsPages
import Kivora.Ui

/// Asks which episodes of a video are to be downloaded.
SheetFrame {
    id: sheet

    required property string title
    required property string sourceVideoUrl
    property string coverUrl
    required property var libraryRecord
    required property var episodes
    property bool needsResolving: false

    heightFactor: 0.6
    Accessible.name: "选择要下载的集数"

    DownloadEpisodePicker {
        id: choice
        title: sheet.title
        sourceVideoUrl: sheet.sourceVideoUrl
        coverUrl: sheet.coverUrl
        libraryRecord: sheet.libraryRecord
        episodes: sheet.episodes
        needsResolving: sheet.needsResolving
    }

    head: Column {
        width: sheet.width
        bottomPadding: 4

        SheetHead {
            title: "选择要下载的集数"
            subtitle: `已选 ${choice.selectedCount} 集`
        }
        Row {
            x: 12

            TextButton {
                focus: true
                text: "全选"
                onClicked: choice.selectAll()
            }
            TextButton {
                text: "取消全选"
                onClicked: choice.selectNone()
            }
        }
    }
    GridView {
        id: grid

        width: sheet.width
        height: Math.min(contentHeight, sheet.availableHeight)
        leftMargin: 16
        rightMargin: 16
        cellWidth: (width - 32) / 4
        cellHeight: 52
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
        model: sheet.episodes.length

        delegate: Item {
            id: cell

            required property int index

            width: grid.cellWidth
            height: grid.cellHeight

            DownloadChip {
                anchors { fill: parent; margins: 4 }
                picker: choice
                index: cell.index
            }
        }
    }
    foot: Item {
        width: sheet.width
        height: 72

        FilledButton {
            anchors { fill: parent; leftMargin: 24; rightMargin: 24; topMargin: 12; bottomMargin: 16 }
            enabled: choice.selectedCount > 0
            iconName: "download"
            text: enabled ? `下载 ${choice.selectedCount} 集` : "开始下载"
            onClicked: {
                choice.startDownloads()
                sheet.route.close()
            }
        }
    }
}

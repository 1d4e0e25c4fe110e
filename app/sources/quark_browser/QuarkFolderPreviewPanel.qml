import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// What lies in a folder, and what can be done with it from here.
Item {
    id: panel

    required property var folder
    readonly property bool hasFocus: preview.head.focus.fid !== ""

    signal closeRequested
    signal folderOpened
    signal childOpened(var child)
    signal played(var video)
    signal roomWanted(var videos, string name)
    signal appendWanted(var videos)

    QuarkFolderPreview {
        id: preview
        folder: panel.folder
    }
    PageHeader {
        id: header

        width: parent.width
        topPadding: 8
        title: "详情"
        hasClose: true
        onCloseClicked: panel.closeRequested()
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: preview.loading.isLoading
    }
    TextButton {
        anchors.centerIn: parent
        visible: !preview.loading.isThere && !preview.loading.isLoading
        text: "加载失败，重试"
        onClicked: preview.load()
    }
    ScrollingBody {
        anchors { fill: parent; topMargin: header.height }
        visible: preview.loading.isThere
        sideMargin: 16
        spacing: 12
        clip: true

        QuarkThumbnail {
            width: parent.width
            height: width * 9 / 16
            radius: 14
            entry: preview.head.cover.fid !== "" ? preview.head.cover : facts.stats.cover
            iconName: "folder"

            QuarkFolderFacts {
                id: facts
                folder: panel.folder
            }
        }
        AppText {
            width: parent.width
            text: preview.head.title
            font: Theme.titleLarge
            wrapMode: Text.Wrap
            maximumLineCount: 3
        }
        Flow {
            width: parent.width
            visible: preview.head.tags.length > 0
            spacing: 6

            Repeater {
                model: preview.head.tags
                delegate: PillBadge {
                    required property string modelData

                    text: modelData
                    color: Theme.secondaryContainer
                    textColor: Theme.onSecondaryContainer
                }
            }
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: preview.head.meta
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: preview.head.status
            color: Theme.primary
            font.pixelSize: 14
            font.weight: Font.Bold
            wrapMode: Text.Wrap
        }
        FilledButton {
            width: parent.width
            iconName: preview.videoCount > 0 ? "group" : "folder_open"
            text: preview.videoCount > 0 ? preview.roomLabel : "打开文件夹"
            onClicked: {
                if (preview.videoCount > 0)
                    panel.roomWanted(preview.roomVideos, preview.head.title)
                else
                    panel.folderOpened()
            }
        }
        Flow {
            width: parent.width
            visible: preview.videoCount > 0
            spacing: 8

            TonalButton {
                text: preview.areEpisodes || preview.roomVideos.length === 1 ? "加入房间" : "全部加入房间"
                onClicked: panel.appendWanted(preview.roomVideos)
            }
            TonalButton {
                visible: panel.hasFocus
                text: "播放"
                onClicked: panel.played(preview.head.focus)
            }
            TonalButton {
                text: "打开"
                onClicked: panel.folderOpened()
            }
        }
        Repeater {
            model: preview.seasons
            delegate: QuarkFolderCard {
                required property var modelData

                width: parent?.width ?? 0
                folder: modelData
                onClicked: panel.childOpened(modelData)
            }
        }
        Repeater {
            model: preview.areVersions ? preview.rows : []
            delegate: QuarkRecommendedTile {
                required property var modelData

                width: parent?.width ?? 0
                entry: modelData
                isSelected: entry.fid === preview.head.focus.fid
                isRecommended: entry.fid === preview.head.cover.fid
                onClicked: preview.chooseVersion(entry.fid)
            }
        }
        Column {
            width: parent.width
            spacing: 4

            Repeater {
                model: preview.areVersions ? [] : preview.rows
                delegate: SegmentedListItem {
                    id: item

                    required property var modelData
                    required property int index

                    width: parent?.width ?? 0
                    isFirst: index === 0
                    isLast: index === preview.rows.length - 1

                    QuarkEntryRow {
                        entry: item.modelData
                        isHighlighted: entry.fid === preview.head.focus.fid
                        onClicked: entry.isFolder ? panel.childOpened(entry) : panel.played(entry)
                    }
                }
            }
        }
        TextButton {
            visible: preview.videoCount > preview.rows.length && preview.rows.length > 0
            text: "打开查看全部 " + preview.videoCount + " 个"
            onClicked: panel.folderOpened()
        }
    }
}

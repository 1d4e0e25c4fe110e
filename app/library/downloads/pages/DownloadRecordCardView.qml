import QtQuick
import QtQuick.Layouts
import Kivora.DownloadsPages
import Kivora.Ui

/// One downloaded video; its upper part opens and closes the list of its episodes.
SurfaceCard {
    id: view

    required property string recordId
    /// The page that it is a part of.
    required property Flickable scroller
    property bool isExpanded: true
    property real openness: isExpanded ? 1 : 0

    Behavior on openness {
        NumberAnimation {
            duration: Motion.duration(200)
            easing: Theme.curveInOut
        }
    }

    padding: 8
    radius: 20

    child: Column {
        DownloadRecordCard {
            id: record
            recordId: view.recordId
        }
        TileInk {
            width: parent.width
            padding: 8
            radius: 12
            text: `${record.title}，${record.doneText}`
            Accessible.description: view.isExpanded ? "收起剧集" : "展开剧集"
            onClicked: view.isExpanded = !view.isExpanded

            RowLayout {
                spacing: 12

                DownloadCover {
                    Layout.preferredWidth: 112
                    Layout.preferredHeight: 63
                    source: record.coverUrl
                    from: record.source
                }
                ColumnLayout {
                    spacing: 6

                    AppText {
                        Layout.fillWidth: true
                        text: record.title
                        font: Theme.titleSmall
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        Accessible.ignored: true
                    }
                    Flow {
                        Layout.fillWidth: true
                        spacing: 6

                        PillBadge {
                            text: record.doneText
                            color: record.isDone ? Theme.primaryContainer : Tones.chip
                            textColor: record.isDone ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                        }
                        PillBadge {
                            visible: record.busyCount > 0
                            text: `${record.busyCount} 下载中`
                            color: Theme.tertiaryContainer
                            textColor: Theme.onTertiaryContainer
                        }
                        PillBadge {
                            visible: record.sizeText !== ""
                            text: record.sizeText
                            color: Tones.chip
                            textColor: Theme.onSurfaceVariant
                        }
                    }
                }
                MenuButton {
                    popup: AppMenu {
                        MenuOptionItem {
                            text: "全部开始"
                            iconName: "play_arrow"
                            onTriggered: record.resumeAll()
                        }
                        MenuOptionItem {
                            text: "全部暂停"
                            iconName: "pause"
                            onTriggered: record.pauseAll()
                        }
                        MenuOptionItem {
                            text: "删除全部"
                            iconName: "delete"
                            isDestructive: true
                            onTriggered: record.removeAll()
                        }
                    }
                }
            }
        }
        Item {
            width: parent.width
            height: 12
            visible: record.busyCount > 0

            AppProgressBar {
                anchors { fill: parent; margins: 4; leftMargin: 8; rightMargin: 8 }
                value: record.progress
            }
        }
        Item {
            width: parent.width
            height: episodes.height * view.openness
            visible: height > 0
            opacity: view.openness
            clip: view.openness < 1

            AdaptiveGrid {
                id: episodes

                width: parent.width
                height: implicitHeight
                minimumTileWidth: width
                maximumColumns: 1
                tileAspectRatio: Infinity
                tileExtraHeight: 64
                spacing: 0
                scroller: view.scroller
                model: record.episodes

                delegate: DownloadEpisodeRow {
                    required property var item

                    width: GridView.view.tileWidth
                    height: GridView.view.tileHeight
                    tile: item
                    card: record
                }
            }
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.DownloadsPages
import Kivora.Ui

/// One downloaded video; its upper part opens and closes the list of its episodes.
SurfaceCard {
    id: view

    required property string recordId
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

    DownloadRecordCard {
        id: card
        recordId: view.recordId
    }

    child: Column {
        TileInk {
            width: parent.width
            padding: 8
            radius: 12
            text: `${card.title}，${card.doneText}`
            Accessible.description: view.isExpanded ? "收起剧集" : "展开剧集"
            onClicked: view.isExpanded = !view.isExpanded

            RowLayout {
                spacing: 12

                DownloadCover {
                    Layout.preferredWidth: 112
                    Layout.preferredHeight: 63
                    source: card.coverUrl
                    from: card.source
                }
                ColumnLayout {
                    spacing: 6

                    AppText {
                        Layout.fillWidth: true
                        text: card.title
                        font: Theme.titleSmall
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        Accessible.ignored: true
                    }
                    Flow {
                        Layout.fillWidth: true
                        spacing: 6

                        PillBadge {
                            text: card.doneText
                            color: card.isDone ? Theme.primaryContainer : Tones.chip
                            textColor: card.isDone ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                        }
                        PillBadge {
                            visible: card.busyCount > 0
                            text: `${card.busyCount} 下载中`
                            color: Theme.tertiaryContainer
                            textColor: Theme.onTertiaryContainer
                        }
                        PillBadge {
                            visible: card.sizeText !== ""
                            text: card.sizeText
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
                            onTriggered: card.resumeAll()
                        }
                        MenuOptionItem {
                            text: "全部暂停"
                            iconName: "pause"
                            onTriggered: card.pauseAll()
                        }
                        MenuOptionItem {
                            text: "删除全部"
                            iconName: "delete"
                            isDestructive: true
                            onTriggered: card.removeAll()
                        }
                    }
                }
            }
        }
        Item {
            width: parent.width
            height: 12
            visible: card.busyCount > 0

            AppProgressBar {
                anchors { fill: parent; margins: 4; leftMargin: 8; rightMargin: 8 }
                value: card.progress
            }
        }
        Item {
            width: parent.width
            height: episodes.height * view.openness
            visible: height > 0
            opacity: view.openness
            clip: view.openness < 1

            Column {
                id: episodes

                width: parent.width

                Repeater {
                    model: card.episodes

                    DownloadEpisodeRow {
                        required property var item

                        width: episodes.width
                        tile: item
                        card: card
                    }
                }
            }
        }
    }
}

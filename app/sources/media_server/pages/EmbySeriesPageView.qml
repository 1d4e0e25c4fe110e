import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// The episodes of one season.
CollapsingPage {
    id: view

    required property string seriesId
    required property string seasonId
    property string serverId
    property string seriesName
    property string seasonName
    property var seriesItem: ({})

    title: (seriesName + " " + seasonName).trim()
    backdrop: season.backdrop
    expandedHeight: 300
    maximumWidth: 860
    barActions: IconButton {
        visible: season.canCreateRoom
        iconName: "groups"
        text: "创建房间"
        contentColor: Theme.onSurface
        onClicked: season.openRoom()
    }
    headline: AppText {
        width: parent.width
        text: view.title
        font: Theme.headlineMedium
        wrapMode: Text.Wrap
        maximumLineCount: 2
    }

    EmbySeriesPage {
        id: season
        seriesId: view.seriesId
        seasonId: view.seasonId
        title: view.title
        seriesItem: view.seriesItem
    }
    LoadingSpinner {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: season.isLoading
        label: "加载中"
    }
    EmptyStateView {
        width: parent.width
        height: implicitHeight
        visible: !season.isLoading && season.episodes.length === 0
        iconName: season.problem ? "cloud_off" : "video_library"
        title: season.problem || "该季没有剧集"

        TextButton {
            visible: season.problem !== ""
            text: "重试"
            onClicked: season.reload()
        }
    }
    SegmentedList {
        width: parent.width

        Repeater {
            model: season.episodes

            SegmentedListItem {
                id: row

                required property int index
                required property var modelData

                EpisodeTile {
                    episode: row.modelData
                    isCurrent: season.currentEpisodeId === row.modelData.id
                    onClicked: season.playEpisode(row.index)
                }
            }
        }
    }
}

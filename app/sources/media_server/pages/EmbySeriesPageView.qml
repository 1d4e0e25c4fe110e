import QtQuick
import Kivora.Core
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
        visible: season.episodes.count === 0 && season.episodes.isLoading
        label: "加载中"
    }
    EmptyStateView {
        width: parent.width
        height: implicitHeight
        visible: season.episodes.count === 0 && !season.episodes.isLoading
        iconName: season.episodes.errorText ? "cloud_off" : "video_library"
        title: season.episodes.errorText || "该季没有剧集"

        TextButton {
            visible: season.episodes.errorText !== ""
            text: "重试"
            onClicked: season.episodes.retry()
        }
    }
    Connections {
        target: season.episodes
        function onRefreshFailed(errorText: string): void { Notices.showErrorToast(errorText) }
    }
    // A season may have a thousand episodes.
    AdaptiveGrid {
        width: parent.width
        height: implicitHeight
        scroller: view.scroller
        maximumColumns: 1
        minimumTileWidth: 1
        tileAspectRatio: Infinity
        tileExtraHeight: 105
        spacing: 4
        model: season.episodes
        delegate: SegmentedListItem {
            id: row

            required property int index
            required property var item

            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            isFirst: index === 0
            isLast: index === season.episodes.count - 1

            EpisodeTile {
                episode: row.item
                isCurrent: season.currentEpisodeId === row.item.id
                onClicked: season.playEpisode(row.index)
            }
        }
    }
}

import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// A series of the media server with its seasons.
MediaItemBody {
    id: view

    page: EmbyItemDetailPage {
        id: series
        itemId: view.itemId
        serverId: view.serverId
        item: view.item
    }
    floating: FilledButton {
        anchors.horizontalCenter: parent?.horizontalCenter
        width: Math.min(parent?.width ?? 0, 420)
        focus: true
        enabled: series.seasons.length > 0
        iconName: "play_arrow"
        text: series.seasons.length > 0 || series.areSeasonsLoading ? "开始播放" : "暂无剧集"
        isBusy: series.areSeasonsLoading
        onClicked: series.openSeason(0)
    }

    MediaRow {
        width: parent.width
        title: "季"
        cards: series.seasons
        onChosen: card => series.openSeason(series.seasons.findIndex(season => season.id === card.id))
    }
    EmptyStateView {
        width: parent.width
        height: implicitHeight
        visible: !series.areSeasonsLoading && series.seasons.length === 0
        isCompact: true
        iconName: series.seasonsProblem ? "cloud_off" : "folder_open"
        title: series.seasonsProblem || "没有找到季信息"

        TextButton {
            visible: series.seasonsProblem !== ""
            text: "重试"
            onClicked: series.reloadSeasons()
        }
    }
}

import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// A film of the media server.
MediaItemBody {
    id: view

    page: EmbyMoviePage {
        id: movie
        itemId: view.itemId
        serverId: view.serverId
        item: view.item
    }
    lead: Flow {
        width: parent.width
        spacing: 12

        FilledButton {
            iconName: "play_arrow"
            text: "播放"
            focus: true
            onClicked: movie.play()
        }
        TonalButton {
            visible: movie.canCreateRoom
            iconName: "groups"
            text: "创建房间"
            onClicked: movie.openRoom()
        }
    }
    details: [
        AccentLabel {
            width: parent.width
            visible: movie.mediaLine !== "" || streams.height > 0
            label: "媒体信息"
        },
        AppText {
            width: parent.width
            visible: text !== ""
            text: movie.mediaLine
            color: Theme.onSurfaceVariant
        },
        Flow {
            id: streams

            width: parent.width
            spacing: 12

            OptionMenuButton {
                iconName: "graphic_eq"
                label: "音轨"
                options: movie.audioStreams
                selected: movie.selectedAudioIndex
                onPicked: index => movie.selectedAudioIndex = index
            }
            OptionMenuButton {
                iconName: "subtitles"
                label: "字幕"
                options: movie.subtitleStreams
                selected: movie.selectedSubtitleIndex
                onPicked: index => movie.selectedSubtitleIndex = index
            }
        }
    ]
}

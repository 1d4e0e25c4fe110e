import QtQuick
import Kivora.MediaServerPages
import Kivora.Player
import Kivora.Ui

/// Plays a film or an episode of the media server.
AppPage {
    id: view

    required property string itemId
    property var item: ({})
    property var playbackInfo: ({})
    property int audioIndex: -1
    property int subtitleIndex: -1
    readonly property VanteloVideoPlayer player: place.item as VanteloVideoPlayer

    hasBar: false
    isAlwaysDark: true
    background: PlayerColours.surface
    title: player?.title ?? ""

    EmbyPlayerPage {
        id: page
        itemId: view.itemId
        item: view.item
        playbackInfo: view.playbackInfo
        audioIndex: view.audioIndex
        subtitleIndex: view.subtitleIndex
    }
    Loader {
        id: place

        anchors.fill: parent
        active: !page.isLoading && page.errorText === ""
        sourceComponent: VanteloVideoPlayer {
            id: film

            topInset: DesktopWindow.topInset
            parameters: page.video
            onPlayerCreated: handle => page.follow(handle)
            onPositionChanged: position => page.remember(position)
            onBackPressed: view.route?.close()
            onInitialized: {
                const sounds = film.tracks.audio.filter(track => /^\d+$/.test(track.id))
                if (page.audioTrack > 0 && page.audioTrack < sounds.length)
                    film.tracks.chooseAudio(sounds[page.audioTrack].id)
            }
        }
    }
    Column {
        anchors.centerIn: parent
        visible: page.isLoading
        spacing: 16

        LoadingSpinner {
            anchors.horizontalCenter: parent.horizontalCenter
            label: note.text
        }
        AppText {
            id: note
            text: "正在加载视频..."
            color: PlayerColours.content
        }
    }
    Column {
        anchors.centerIn: parent
        width: Math.min(parent.width - 48, 440)
        visible: page.errorText !== ""
        spacing: 12

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            name: "error_outline"
            size: 56
            color: PlayerColours.content
        }
        AppText {
            width: parent.width
            text: "加载失败"
            font: Theme.titleLarge
            color: PlayerColours.content
            horizontalAlignment: Text.AlignHCenter
        }
        AppText {
            width: parent.width
            text: page.errorText
            color: PlayerColours.content
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 12

            TonalButton {
                text: "返回"
                onClicked: view.route.close()
            }
            FilledButton {
                text: "重试"
                ringColor: PlayerColours.content
                onClicked: page.retry()

                FirstChoice {}
            }
        }
    }
    PlayerBack {
        route: view.route
        player: view.player
    }
}

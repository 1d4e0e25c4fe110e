import QtQuick
import Kivora.Player
import Kivora.QuarkPages
import Kivora.Ui
import Kivora.VideoPage

PlayerAbovePage {
    id: view

    required property string fid
    /// Null when nobody has looked for them yet.
    property var subtitles: null
    property string folderId
    property string folderName

    title: page.title
    isTitleShown: scroller.contentY > 60
    hasSheet: true
    hasVideo: page.problem === ""
    player: film.item as VanteloVideoPlayer
    watched: page.watched

    QuarkVideoPage {
        id: page

        fid: view.fid
        found: view.subtitles ?? []
        hasLooked: view.subtitles !== null
        folderId: view.folderId
        folderName: view.folderName
        onCloseRequested: view.route.close()
    }

    stage: [
        Loader {
            id: film

            anchors.fill: parent
            active: page.isPlayable
            focus: active
            sourceComponent: VanteloVideoPlayer {
                videoUrl: page.film.url
                requestHeaders: page.film.headers
                title: page.title
                autoPlay: page.film.isPlayingNext
                startPosition: page.film.startPosition
                subtitles: page.playerSubtitles
                canPickDriveSubtitle: true
                showBackButton: false
                onPlayerCreated: handle => page.player = handle
                onInitialized: page.film.noteOpened()
                onFailed: page.film.noteFailure()
                onSpeedChanged: speed => page.film.noteSpeed(speed)
                onPickDriveSubtitle: page.pickDriveSubtitle()
                onMessage: text => page.notePlayerMessage(text)
            }
        },
        LoadingSpinner {
            anchors.centerIn: parent
            visible: page.isLoading
            label: "正在解析视频"
            color: "white"
        }
    ]
    instead: EmptyStateView {
        anchors.fill: parent
        iconName: "error"
        title: "视频无法播放"
        message: page.problem

        FilledButton {
            iconName: "refresh"
            text: "重试"
            onClicked: page.reload()
        }
        TonalButton {
            iconName: "login"
            text: "重新登录"
            onClicked: page.signInAgain()
        }
        TextButton {
            text: "返回"
            onClicked: view.route.back()
        }
    }

    QuarkVideoContent {
        width: parent.width
        visible: page.isPlayable
        page: page
    }
}

import QtQuick
import Kivora.Player
import Kivora.QuarkPages
import Kivora.Ui

/// Beside each other in a wide window, below each other in a narrow one; the player is the same one in both,
/// and in full screen.
AppPage {
    id: view

    required property string fid
    property var subtitles: []
    property string folderId
    property string folderName

    readonly property VanteloVideoPlayer player: film.item as VanteloVideoPlayer
    readonly property bool isFullscreen: player !== null && (player.isFullscreen || player.isMiniWindow)
    readonly property bool isWide: width > 800 && !isFullscreen

    title: page.title
    isTitleShown: scroller.contentY > 60
    hasBar: !isFullscreen

    QuarkVideoPage {
        id: page

        fid: view.fid
        found: view.subtitles
        folderId: view.folderId
        folderName: view.folderName
        onCloseRequested: view.route.close()
    }
    PlayerBack {
        route: view.route
        player: view.player
    }

    Flickable {
        id: scroller

        x: view.isWide ? film.width : 0
        width: parent.width - x
        height: parent.height
        visible: !view.isFullscreen && page.isPlayable
        contentHeight: content.height + (view.isWide ? 0 : film.height) + 48
        boundsBehavior: Flickable.StopAtBounds
        clip: true

        QuarkVideoContent {
            id: content

            x: 16
            y: 16 + (view.isWide ? 0 : film.height)
            width: scroller.width - 32
            page: page
        }
    }
    Loader {
        id: film

        y: view.isWide || view.isFullscreen ? 0 : -scroller.contentY
        width: view.isWide ? Math.round(0.6 * parent.width) : parent.width
        height: view.isWide || view.isFullscreen ? parent.height : Math.min(width * 9 / 16, parent.height * 0.6)
        active: page.title !== ""
        visible: page.isPlayable
        focus: true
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
            onSpeedChanged: speed => page.film.noteSpeed(speed)
            onPickDriveSubtitle: page.pickDriveSubtitle()
            onMessage: text => page.notePlayerMessage(text)
        }
    }

    Column {
        anchors.centerIn: parent
        visible: page.isLoading
        spacing: 16

        LoadingSpinner {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 48
        }
        AppText { text: "正在解析视频" }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !page.isLoading && page.problem !== ""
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
}

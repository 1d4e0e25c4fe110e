import QtQuick
import Kivora.Core
import Kivora.Danmaku
import Kivora.LibraryPages
import Kivora.Player
import Kivora.Ui
import Kivora.VideoPage

/// One video of a source, a favourite or a download.
PlayerAbovePage {
    id: view

    required property var video

    title: page.title
    isTitleShown: scroller.contentY > 120
    player: film
    watched: page.watched
    playerHeight: 280
    onIsWideChanged: {
        scroll.stop()
        soon.restart()
    }
    actions: IconButton {
        visible: Navigator.knows("CastDeviceDialog") && !page.isLocal
        iconName: "cast"
        text: AppStrings.text("投屏到电视", "Cast to TV")
        onClicked: page.openCastPicker()
    }

    VideoDetailPage {
        id: page

        video: view.video
        onEpisodeChanged: soon.restart()
    }
    // While a page opens or changes its width, nothing stands where it will.
    Timer {
        id: soon
        interval: 300
        onTriggered: view.scrollToCurrentEpisode()
    }

    NumberAnimation {
        id: scroll
        target: view.scroller
        property: "contentY"
        duration: Motion.duration(300)
        easing.type: Easing.InOutQuad
        onStopped: view.scroller.returnToBounds()
    }

    // Only where it does not take the picture away.
    function scrollToCurrentEpisode(): void {
        if (!isWide || !episodes.visible)
            return
        const list = scroller
        const row = episodes.mapToItem(list.contentItem, 0, episodes.currentRowY()).y
        if (row >= list.contentY && row < list.contentY + list.height - 80)
            return
        scroll.to = Math.max(0, Math.min(row - list.height / 3, list.contentHeight - list.height))
        scroll.restart()
    }

    stage: VanteloDanmuVideoPlayer {
        id: film

        anchors.fill: parent
        videoUrl: page.startUrl
        title: page.title
        autoPlay: !page.isCoverShown
        controlsEnabled: !page.isCoverShown
        playlist: page.episodes
        initialEpisodeIndex: page.startIndex
        startPositionEpisodeIndex: page.startIndex
        startPosition: page.startPosition
        showBackButton: false
        onPlayerCreated: handle => page.player = handle
        // Pressed before the video was there.
        onInitialized: if (!page.isCoverShown && !isPlaying) togglePlaying()
        onPlayPause: isPlaying => { if (isPlaying) page.startPlayback() }
        onEpisodeChanged: index => page.noteEpisode(index)

        VideoCover {
            anchors.fill: parent
            visible: page.isCoverShown && !film.isErrorShown
            source: page.imageUrl
            onPlayed: film.togglePlaying()
        }
    }

    VideoHeader {
        width: parent.width
        page: page
    }
    VideoNoticeBox {
        width: parent.width
        visible: !view.isWide && implicitHeight > 0
    }
    EpisodeGrid {
        id: episodes

        width: parent.width
        visible: page.episodes.length > 1
        page: page
        scroller: view.scroller
        columns: view.isWide ? 4 : Math.max(1, Math.floor(view.width / 80))
    }
    VideoFactsBox {
        width: parent.width
        page: page
    }
}

import QtQuick
import Kivora.Core
import Kivora.Danmaku
import Kivora.LibraryPages
import Kivora.Player
import Kivora.Ui

/// Beside each other in a wide window, below each other in a narrow one; the player is the same one in both,
/// and in full screen.
AppPage {
    id: view

    required property var video

    /// The film has the whole page.
    readonly property bool isFullscreen: player.isFullscreen || player.isMiniWindow
    readonly property bool isWide: width > 800 && !isFullscreen

    title: page.title
    isTitleShown: list.contentY > 120
    hasBar: !isFullscreen
    scroller: list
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

    PlayerBack {
        route: view.route
        player: player
    }
    Connections {
        target: view.route
        function onIsClosingChanged() { page.saveProgress() }
    }

    // Only where it does not take the picture away.
    function scrollToCurrentEpisode(): void {
        if (!isWide || !episodes.visible)
            return
        const row = episodes.mapToItem(list.contentItem, 0, episodes.currentRowY()).y
        if (row >= list.contentY && row < list.contentY + list.height - 80)
            return
        scroll.to = Math.max(0, Math.min(row - list.height / 3, list.contentHeight - list.height))
        scroll.restart()
    }

    Flickable {
        id: list

        x: view.isWide ? player.width : 0
        width: parent.width - x
        height: parent.height
        visible: !view.isFullscreen
        contentHeight: column.height
        boundsBehavior: Flickable.StopAtBounds
        clip: true

        NumberAnimation {
            id: scroll
            target: list
            property: "contentY"
            duration: Motion.duration(300)
            easing.type: Easing.InOutQuad
            onStopped: list.returnToBounds()
        }

        Column {
            id: column

            x: 16
            width: list.width - 32
            topPadding: 16 + (view.isWide ? 0 : player.height)
            bottomPadding: 16
            spacing: 24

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
                columns: view.isWide ? 4 : Math.max(1, Math.floor(view.width / 80))
                scroller: list
            }
            VideoFactsBox {
                width: parent.width
                page: page
            }
        }
    }

    VanteloDanmuVideoPlayer {
        id: player

        y: view.isWide || view.isFullscreen ? 0 : -list.contentY
        width: view.isWide ? Math.round(0.6 * parent.width) : parent.width
        height: view.isWide || view.isFullscreen ? parent.height : 280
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
        onPositionChanged: position => page.notePosition(position)
        onPlayingChanged: isPlaying => page.notePlaying(isPlaying)
        onEpisodeChanged: index => page.noteEpisode(index)

        VideoCover {
            anchors.fill: parent
            visible: page.isCoverShown
            source: page.imageUrl
            onPlayed: {
                page.startPlayback()
                player.togglePlaying()
            }
        }
    }
}

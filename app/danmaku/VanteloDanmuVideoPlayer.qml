import Kivora.Danmaku
import Kivora.Player

/// The player of rooms and video pages: a VanteloVideoPlayer with the comments of others over its picture.
VanteloVideoPlayer {
    id: player

    /// What the video is called, where its title is something else, such as the name of a room.
    property string videoTitle: title
    /// Between these there is room for what else flies over the picture.
    readonly property real commentsBottom: topInset + (danmaku.isEnabled ? comments.usedHeight : 0)
    readonly property real subtitlesTop: topInset + comments.subtitlesTop

    showDanmakuControls: true
    danmakuLoading: danmaku.isLoading
    danmakuEnabled: danmaku.isEnabled
    danmakuStatusText: danmaku.statusText
    onPlayerCreated: handle => comments.player = handle
    onInitialized: danmaku.start()
    onPlayingChanged: comments.follow()
    onPositionChanged: comments.follow()
    onPlaybackEnded: comments.follow()
    onSeekStart: comments.isHeld = true
    onSeekSettled: comments.isHeld = false
    onDanmakuToggle: danmaku.toggle()
    onDanmakuSettings: danmaku.openSettings()
    overPicture: DanmakuLayer {
        id: comments
        // The window's buttons stay free.
        anchors { fill: parent; topMargin: player.topInset }
        visible: danmaku.isEnabled
        film: player.film
        coveredAbove: player.barAbove
        coveredBelow: player.barBelow
    }

    VanteloDanmuVideoPlayerState {
        id: danmaku
        layer: comments
        names: [player.videoTitle, player.episodes.isOn ? player.episodes.title(player.episodes.currentIndex) : ""]
    }
}

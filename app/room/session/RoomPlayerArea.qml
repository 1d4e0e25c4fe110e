import QtQuick
import Kivora.Chat
import Kivora.Core
import Kivora.Danmaku
import Kivora.RoomSession
import Kivora.Ui

/// The film of a room with what lies over it.
FocusScope {
    id: area

    required property RoomPage page
    readonly property RoomState room: page.state
    readonly property VanteloDanmuVideoPlayer player: film.item as VanteloDanmuVideoPlayer
    property bool canOpenChat: false
    property bool isChatOpen: false

    signal chatWanted(bool isOpen)

    function leaveFullscreen(): void {
        player?.escape()
    }

    clip: true

    // The page leaves this place free for the film, which is gone before the page is.
    Rectangle {
        anchors.fill: parent
        visible: !film.item || (area.page.route?.isClosing ?? false)
        color: Theme.scrim
    }
    Loader {
        id: film

        readonly property int instance: area.page.player.instance

        anchors.fill: parent
        focus: true
        active: false
        onInstanceChanged: {
            active = false
            active = instance > 0
        }
        sourceComponent: VanteloDanmuVideoPlayer {
            id: player

            parameters: area.page.player.parameters
            title: area.room.roomName
            videoTitle: area.page.room.video_name || title
            topInset: DesktopWindow.topInset
            takesKeys: false
            hostSwitchesEpisodes: true
            hostFindsAddresses: true
            autoPlayNext: area.room.isOwner
            keepPlayingInBackground: true
            enterFullscreenOnStart: area.room.isFullscreen
            exitNativeFullscreenOnDispose: false
            showEpisodeButtonInline: false
            voiceControlsWhenWindowed: false
            allowSeek: area.room.canSteer
            allowSpeedChange: area.room.canSteer
            allowEpisodeSwitch: area.room.canSteer
            showSyncButton: !area.room.isOwner
            viewerCount: area.room.viewerCount
            showChatToggle: area.canOpenChat
            chatVisible: area.isChatOpen
            qualityState: area.page.quality
            voiceControlsEnabled: area.page.voice.isEnabled
            isInVoiceCall: area.page.voice.barState.isInCall
            isVoiceMuted: area.page.voice.barState.isMuted

            onPlayerCreated: handle => area.page.player.adopt(player, handle)
            onFullscreenChanged: area.page.setFullscreen(isFullscreen)
            onChatToggle: isOpen => area.chatWanted(isOpen)
            onToggleVoiceCall: area.page.voice.toggleCall()
            onToggleMute: area.page.voice.toggleMute()
            onSync: area.page.forceSyncToOwner()
            onPickDriveSubtitle: area.page.openSubtitlePicker()
            onQualityPanelOpened: area.page.refreshQualities()
            onQualitySelected: id => area.page.selectQuality(id)
            onBackPressed: area.page.leaveWithSettlement()
        }
    }
    RoomBulletLayer {
        id: bullets
        anchors.fill: parent
        freeFrom: area.player?.commentsBottom ?? DesktopWindow.topInset
        freeTo: area.player?.subtitlesTop ?? height
        coveredAbove: DesktopWindow.topInset + (area.player?.barAbove ?? 0)
        coveredBelow: area.player?.barBelow ?? 0
        visible: area.page.showsBullets
        film: area.player?.film ?? null
    }
    Connections {
        target: area.page.chat
        function onLineArrived(text: string): void { bullets.spawnRoomBullet(text) }
    }
    Connections {
        target: area.page
        function onBulletArrived(text: string): void { bullets.spawnRoomBullet(text) }
    }
    ReactionLayer {
        anchors.fill: parent
        reactions: area.page.chat.reactions
    }
    MemberJoinToast {
        anchors.fill: parent
        chat: area.page.chat
    }
    ChatReconnectBanner {
        anchors.fill: parent
        visible: area.room.showReconnect
        attempt: area.room.reconnectAttempts
        onRetried: {
            // Its button goes, and would still be pressed by the space bar.
            film.focus = true
            area.page.retryConnection()
        }
    }
}

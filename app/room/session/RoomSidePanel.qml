import QtQuick
import Kivora.Chat
import Kivora.Core
import Kivora.RoomSession
import Kivora.Ui

/// What stands beside or below the film: who is there, the chat, the room's settings.
Item {
    id: panel

    required property RoomPage page
    readonly property RoomState room: page.state
    property real topInset: 0
    property bool isInfoOpen: false
    readonly property bool isChatShown: tabs.currentIndex === 0 && !isInfoOpen

    function takeFocus(): void {
        chatArea.takeFocus()
    }

    onIsInfoOpenChanged: {
        DoubleClickGuard.swallowSecondPress()
        if (isInfoOpen) {
            cover.lastFocus = Window.activeFocusItem
            cover.forceActiveFocus(Qt.TabFocusReason)
        } else if (cover.activeFocus) {
            cover.lastFocus?.forceActiveFocus(Qt.TabFocusReason)
        }
    }

    // Over a picture the panel is a veil, dark enough to read on.
    Rectangle {
        anchors.fill: parent
        visible: panel.page.background.isSet
        color: Qt.alpha(Theme.surface, 0.72 + 0.2 * panel.page.background.level)
    }
    Column {
        id: top

        y: panel.topInset
        width: parent.width

        Loader {
            width: parent.width
            active: panel.page.announcement !== ""
            sourceComponent: GlobalAnnouncementBanner { text: panel.page.announcement }
        }
        ReconnectStrip {
            width: parent.width
            visible: panel.room.showReconnect
            attempts: panel.room.reconnectAttempts
            onRetried: panel.page.retryConnection()
        }
    }
    RoomChatTabs {
        id: tabs

        anchors { top: top.bottom; bottom: parent.bottom }
        width: parent.width
        header: ChatHeaderBar {
            width: parent.width
            chat: panel.page.chat
            episodeCount: panel.room.episodes.length
            episodeNumber: panel.room.episodeNumber
            isCounted: episodeNumber === panel.room.currentEpisode + 1
            hasVoice: panel.page.voice.isEnabled
            inCall: panel.page.voice.barState.isInCall
            onVoiceToggled: panel.page.voice.toggleCall()
            onMembersWanted: panel.page.actions.openMembersPage()
            onEpisodesWanted: panel.page.openEpisodePicker()
        }
        chatPage: RoomChatArea {
            id: chatArea

            anchors.fill: parent
            chat: panel.page.chat
        }
        settingsPage: RoomPanel {
            anchors.fill: parent
            page: panel.page
            onInfoWanted: panel.isInfoOpen = true
        }
    }
    // Tab stays in it as long as it covers the rest.
    FocusLayer {
        id: cover

        property Item lastFocus: null

        anchors.fill: parent
        visible: panel.isInfoOpen || info.progress > 0

        Rectangle {
            anchors.fill: parent
            color: Qt.alpha(Theme.scrim, 0.26)
            opacity: info.progress

            MouseArea {
                anchors.fill: parent
                hoverEnabled: true
                onClicked: panel.isInfoOpen = false
            }
        }
        RoomInfoCard {
            id: info

            property real progress: panel.isInfoOpen ? 1 : 0

            x: (progress - 1) * panel.width
            y: panel.topInset
            width: Math.min(implicitWidth, panel.width - 48)
            height: parent.height - y
            room: ({ name: panel.room.roomName, owner_username: panel.room.ownerName })
            episodes: panel.room.episodes
            currentEpisode: panel.room.currentEpisode
            episodeNumber: panel.room.episodeNumber
            memberCount: panel.room.viewerCount
            isOwner: panel.room.isOwner
            onClosed: panel.isInfoOpen = false
            onReported: panel.page.actions.openReportDialog()
            onRenamed: {
                panel.isInfoOpen = false
                panel.page.actions.openRenameDialog()
            }

            Behavior on progress {
                NumberAnimation {
                    duration: Motion.duration(300)
                    easing.type: Easing.OutCubic
                }
            }
        }
    }
}

import QtQuick
import Kivora.Player
import Kivora.Ui

/// Where one is and the way back.
Item {
    id: root

    required property VanteloVideoPlayerState player
    signal backPressed()

    implicitHeight: Math.max(52, titles.implicitHeight + 12)

    PlayerOverlayButton {
        id: backButton
        x: 12
        anchors.verticalCenter: parent.verticalCenter
        visible: root.player.showBackButton
        iconName: "arrow_back"
        iconSize: 22
        text: root.player.isFullscreen ? AppStrings.text("退出全屏", "Leave full screen") : AppStrings.text("返回", "Back")
        onClicked: root.backPressed()
    }
    Column {
        id: titles
        anchors {
            left: backButton.visible ? backButton.right : parent.left
            leftMargin: backButton.visible ? 4 : 16
            right: room.left
            rightMargin: 12
            verticalCenter: parent.verticalCenter
        }
        visible: root.player.showTitle
        spacing: 2

        AppText {
            width: parent.width
            text: root.player.title
            color: PlayerColours.content
            font.pixelSize: 15
            font.weight: Font.DemiBold
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: root.player.episodes.episodeLine
            color: Qt.alpha(PlayerColours.content, 0.72)
            font.pixelSize: 12
        }
    }

    Row {
        id: room
        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        spacing: 2

        RoomPill {
            anchors.verticalCenter: parent.verticalCenter
            player: root.player
        }
        Row {
            visible: root.player.voiceControlsEnabled && (root.player.isFullscreen || root.player.voiceControlsWhenWindowed)
            PlayerOverlayButton {
                iconSize: 22
                iconName: root.player.isInVoiceCall ? "call_end" : "mic_none"
                text: root.player.isInVoiceCall ? AppStrings.text("挂断语音", "Leave the call") : AppStrings.text("语音通话", "Voice call")
                contentColor: root.player.isInVoiceCall ? PlayerColours.danger : PlayerColours.content
                onClicked: root.player.toggleVoiceCall()
            }
            PlayerOverlayButton {
                visible: root.player.isInVoiceCall
                iconSize: 22
                iconName: root.player.isVoiceMuted ? "mic_off" : "mic"
                text: root.player.isVoiceMuted ? AppStrings.text("取消静音", "Unmute") : AppStrings.text("静音", "Mute")
                contentColor: root.player.isVoiceMuted ? PlayerColours.danger : PlayerColours.content
                onClicked: root.player.toggleMute()
            }
        }
        PlayerOverlayButton {
            visible: root.player.showChatToggle
            iconSize: 22
            iconName: "chat_bubble_outline"
            text: AppStrings.text("聊天", "Chat")
            onClicked: root.player.openChatFromBar()
        }
        PlayerOverlayButton {
            visible: root.player.isFullscreen
            iconSize: 22
            iconName: "more_vert"
            text: AppStrings.text("播放设置", "Playback settings")
            onClicked: root.player.panels.toggleSettingsPanel()
        }
    }
}

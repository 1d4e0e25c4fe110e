import QtQuick
import Kivora.Player
import Kivora.Ui

/// The buttons under the progress bar. Where they do not fit, each end scrolls sideways.
Item {
    id: root

    required property VanteloVideoPlayerState player
    readonly property bool isBig: player.isFullscreen
    readonly property int buttonSize: isBig ? 40 : 34
    readonly property int iconSize: isBig ? 24 : 22
    readonly property int textSize: isBig ? 14 : 13
    readonly property bool isMenuOpen: speedButton.isMenuOpen || soundButton.isMenuOpen || subtitleButton.isMenuOpen

    implicitHeight: buttonSize

    Row {
        id: leftGroup
        height: parent.height

        AnimatedPlayPauseButton {
            width: root.isBig ? 48 : 42
            height: root.buttonSize
            iconSize: root.isBig ? 32 : 26
            isPlaying: root.player.isPlaying
            onClicked: root.player.togglePlaying()
        }
        PlayerOverlayButton {
            size: root.buttonSize
            iconSize: root.iconSize + 2
            visible: root.player.episodes.count > 1 && root.player.allowEpisodeSwitch
            enabled: root.player.episodes.canPlayNext
            iconName: "skip_next"
            text: AppStrings.text("下一集", "Next episode")
            onClicked: root.player.chooseNextEpisode()
        }
        Item { width: 6; height: 1 }
        Row {
            anchors.verticalCenter: parent.verticalCenter
            AppText {
                text: PlayerText.time(visible ? root.player.seeking.displayedPosition : 0)
                color: PlayerColours.content
                font.pixelSize: root.textSize
            }
            AppText {
                visible: root.player.duration > 0
                text: " / " + PlayerText.time(root.player.duration)
                color: PlayerColours.quietContent
                font.pixelSize: root.textSize
            }
        }
        DanmakuControls {
            anchors.verticalCenter: parent.verticalCenter
            visible: root.player.showDanmakuControls
            player: root.player
            isBig: root.isBig
        }
    }

    Flickable {
        anchors { right: parent.right; left: leftGroup.right; leftMargin: 8 }
        height: parent.height
        contentWidth: Math.max(width, rightGroup.width)
        contentX: contentWidth - width
        interactive: contentWidth > width
        boundsBehavior: Flickable.StopAtBounds
        clip: interactive

        Row {
            id: rightGroup
            x: parent.width - width
            height: root.buttonSize
            spacing: 2

            PlayerTextButton {
                height: root.buttonSize
                fontSize: root.textSize
                visible: root.player.episodes.count > 1 && (root.isBig || root.player.showEpisodeButtonInline)
                enabled: root.player.allowEpisodeSwitch
                text: AppStrings.text("选集", "Episodes")
                onClicked: root.player.panels.toggleEpisodePanel()
            }
            SpeedButton {
                id: speedButton
                player: root.player
                height: root.buttonSize
                fontSize: root.textSize
            }
            TrackMenuButton {
                id: soundButton
                height: root.buttonSize
                fontSize: 14
                visible: root.isBig && root.player.showAudioTracks && root.player.tracks.isOffered
                text: AppStrings.text("音轨", "Sound")
                hint: AppStrings.text("选择音轨", "Choose the sound track")
                rows: root.player.tracks.audio
                onPicked: id => root.player.tracks.chooseAudio(id)
            }
            TrackMenuButton {
                id: subtitleButton
                height: root.buttonSize
                fontSize: 14
                visible: root.isBig && root.player.showSubtitleTracks && root.player.tracks.isOffered
                text: AppStrings.text("字幕", "Subtitles")
                hint: AppStrings.text("选择字幕", "Choose the subtitles")
                rows: root.player.tracks.subtitles
                canPickFromDrive: root.player.canPickDriveSubtitle
                onPicked: id => root.player.tracks.chooseSubtitle(id)
                onDriveWanted: root.player.askForDriveSubtitle()
            }
            PlayerTextButton {
                id: quality

                height: root.buttonSize
                fontSize: 14
                visible: root.isBig && (root.player.qualityState?.hasSource ?? false)
                text: QualityText.button(root.player.qualityState?.currentResolution ?? "")
                Accessible.name: AppStrings.text("选择分辨率", "Choose the resolution")
                onClicked: root.player.openQualitySheet()
                AppToolTip {
                    text: AppStrings.text("选择分辨率", "Choose the resolution")
                    visible: quality.hovered
                }
            }
            PlayerOverlayButton {
                size: root.buttonSize
                iconSize: root.iconSize
                visible: root.isBig
                iconName: "keyboard"
                text: AppStrings.text("键盘快捷键", "Keyboard shortcuts")
                onClicked: root.player.overlay.toggleShortcutHelp()
            }
            PlayerOverlayButton {
                size: root.buttonSize
                iconSize: root.iconSize
                visible: root.player.opening.isInitialized
                iconName: root.player.isMiniWindow ? "open_in_full" : "picture_in_picture_alt"
                text: root.player.isMiniWindow ? AppStrings.text("退出小窗", "Leave the mini window")
                                               : AppStrings.text("画中画", "Mini window")
                onClicked: root.player.toggleMiniWindow()
            }
            PlayerOverlayButton {
                size: root.buttonSize
                iconSize: root.iconSize + 2
                visible: root.player.allowFullscreen && !root.player.isMiniWindow
                iconName: root.isBig ? "fullscreen_exit" : "fullscreen"
                text: root.isBig ? AppStrings.text("退出全屏", "Leave full screen") : AppStrings.text("全屏", "Full screen")
                onClicked: root.player.toggleFullscreen()
            }
        }
    }
}

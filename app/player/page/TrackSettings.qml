import QtQuick
import Kivora.Player
import Kivora.Ui

/// Sound and subtitles: the third page of the settings panel.
Column {
    id: root

    required property var player
    readonly property PlayerTracks tracks: player.tracks

    width: parent?.width ?? 0
    spacing: 14

    PanelCard {
        width: parent.width
        visible: root.player.showAudioTracks && root.tracks.isOffered
        title: AppStrings.text("音轨", "Sound")
        Repeater {
            model: root.tracks.audio
            PanelRow {
                required property var modelData
                text: modelData.label
                isChosen: modelData.isChosen
                onClicked: root.tracks.chooseAudio(modelData.id)
            }
        }
        PanelNote {
            visible: root.tracks.audio.length === 0
            text: AppStrings.text("无可用音轨", "There is none")
        }
    }
    PanelCard {
        width: parent.width
        visible: root.player.showSubtitleTracks && root.tracks.isOffered
        title: AppStrings.text("字幕", "Subtitles")
        Repeater {
            model: root.tracks.subtitles
            PanelRow {
                required property var modelData
                text: modelData.label
                isChosen: modelData.isChosen
                onClicked: root.tracks.chooseSubtitle(modelData.id)
            }
        }
        PanelNote {
            visible: root.tracks.subtitles.length === 0
            text: AppStrings.text("无可用字幕", "There are none")
        }
        PanelRow {
            isAction: true
            iconName: "add"
            text: AppStrings.text("添加外部字幕（URL）", "Add subtitles by address")
            onClicked: root.player.addExternalSubtitleUrl()
        }
        PanelRow {
            visible: root.player.canPickDriveSubtitle
            isAction: true
            iconName: "cloud_download"
            text: AppStrings.text("从网盘选择字幕", "Choose subtitles from a drive")
            onClicked: root.player.askForDriveSubtitle()
        }
    }
    AppText {
        width: parent.width
        visible: !root.tracks.isOffered
        text: AppStrings.text("当前播放器内核没有音轨和字幕可选", "This player has no choice of sound and subtitles")
        color: PlayerColours.quietContent
        font.pixelSize: 13
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// What the person can set while a video plays, on three pages.
SidePanel {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player
    readonly property bool hasTracks: player.showAudioTracks || player.showSubtitleTracks
    readonly property int page: player.panels.settingsPage < 2 || hasTracks ? player.panels.settingsPage : 0

    isOpen: player.panels.isSettingsOpen
    topInset: player.topInset
    onDismissed: player.panels.close()

    Flickable {
        anchors.fill: parent
        contentHeight: column.implicitHeight + 28
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar { color: PlayerColours.content }
        clip: true

        Column {
            id: column
            x: 12
            y: 14
            width: parent.width - 24
            spacing: 14

            PanelChoice {
                width: parent.width
                options: [AppStrings.text("播放", "Playback"), AppStrings.text("画面", "Picture")]
                         .concat(root.hasTracks ? [AppStrings.text("音轨字幕", "Tracks")] : [])
                chosen: root.page
                onPicked: index => root.player.panels.settingsPage = index
            }
            Loader {
                width: parent.width
                active: root.visible
                sourceComponent: [playback, picture, tracks][root.page]
            }
        }
    }
    Component {
        id: playback
        PlaybackSettings { player: root.player }
    }
    Component {
        id: picture
        PictureSettings { player: root.player }
    }
    Component {
        id: tracks
        TrackSettings { player: root.player }
    }
}

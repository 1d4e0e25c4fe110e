import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// All episodes, to switch between them.
SidePanel {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player
    readonly property PlayerPlaylist episodes: player.episodes

    panelWidth: 320
    isOpen: player.panels.isEpisodesOpen
    topInset: player.topInset
    onDismissed: player.panels.close()
    onIsOpenChanged: if (isOpen) Qt.callLater(() => list.positionViewAtIndex(episodes.currentIndex, ListView.Center))

    Row {
        id: heading
        x: 20
        height: 56
        spacing: 8
        AppText {
            id: name
            anchors.verticalCenter: parent.verticalCenter
            text: AppStrings.text("选集", "Episodes")
            color: PlayerColours.content
            font.pixelSize: 16
            font.weight: Font.DemiBold
        }
        AppText {
            anchors.baseline: name.baseline
            text: AppStrings.text("共 " + root.episodes.count + " 集", root.episodes.count + " in all")
            color: PlayerColours.quietContent
            font.pixelSize: 12
        }
    }
    ListView {
        id: list
        anchors { left: parent.left; right: parent.right; top: heading.bottom; bottom: footer.top }
        clip: true
        spacing: 4
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar { color: PlayerColours.content }
        model: root.player.panels.isEpisodesOpen || root.shown > 0 ? root.episodes.count : 0
        delegate: EpisodeRow {
            required property int index
            x: 12
            width: list.width - 2 * x
            number: index + 1
            text: root.episodes.title(index)
            note: root.episodes.description(index)
            // After a failed switch nothing plays, and the one before can be chosen again.
            isCurrent: index === root.episodes.currentIndex && !root.player.isErrorShown
            isPending: index === root.episodes.targetIndex
            onClicked: if (!isCurrent && !root.episodes.isSwitching) root.player.chooseEpisode(index)
        }
    }
    Row {
        id: footer
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 16 }
        spacing: 8
        PanelButton {
            width: (parent.width - 8) / 2
            iconName: "skip_previous"
            text: AppStrings.text("上一集", "Previous")
            enabled: root.episodes.canPlayPrevious
            onClicked: root.player.choosePreviousEpisode()
        }
        PanelButton {
            width: (parent.width - 8) / 2
            iconName: "skip_next"
            text: AppStrings.text("下一集", "Next")
            enabled: root.episodes.canPlayNext
            onClicked: root.player.chooseNextEpisode()
        }
    }
}

import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// What stands over a folder's files and scrolls with them: the way to the search and what was watched last at
/// the root, and over a title what it is and what can be done with it.
Column {
    id: block

    required property QuarkDrivePage page
    required property Selection selection
    property bool hasRail: false
    readonly property DriveFolder folder: page.folder
    readonly property bool isRootShown: folder.isRoot && !selection.isActive

    signal searchRequested

    function reload(): void { (rail.item as QuarkContinueWatchingRail)?.reload() }

    topPadding: 8
    spacing: 16

    TileInk {
        x: 16
        width: parent.width - 32
        height: 50
        visible: block.isRootShown
        radius: 25
        text: "搜索网盘里的视频、文件夹"
        horizontalPadding: 16
        onClicked: block.searchRequested()

        data: Rectangle {
            anchors.fill: parent
            z: -1
            radius: 25
            color: Theme.surfaceContainerHigh
        }
        contentItem: Row {
            spacing: 12

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: "search"
                color: Theme.onSurfaceVariant
            }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                text: "搜索网盘里的视频、文件夹"
                color: Theme.onSurfaceVariant
            }
        }
    }
    Loader {
        id: rail

        width: parent.width
        active: block.isRootShown && block.hasRail
        visible: (item as QuarkContinueWatchingRail)?.hasItems ?? false
        sourceComponent: QuarkContinueWatchingRail {
            onPlayed: video => block.page.playElsewhere(video)
        }
    }
    Loader {
        x: 16
        width: parent.width - 32
        active: block.folder.hasHead
        visible: active
        sourceComponent: FolderTitleCard {
            page: block.page
            selection: block.selection
        }
    }
    EpisodePickerBar {
        x: 16
        width: parent.width - 32
        visible: block.folder.areEpisodes && block.selection.isActive
        episodes: visible ? block.folder.videoIds : []
        selection: block.selection
    }
}

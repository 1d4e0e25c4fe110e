import QtQuick
import QtQuick.Layouts
import Kivora.RoomPlaylist
import Kivora.Ui

/// Two buttons on the page of a video: a room for it, or into one that is there.
RowLayout {
    id: view

    /// The page, with `title`, `imageUrl`, `episodes`, `currentIndex` and `startUrl`.
    required property var video

    spacing: 12

    VideoRoomActions {
        id: actions

        title: view.video.title
        coverUrl: view.video.imageUrl
        episodes: view.video.episodes
        playingUrl: view.video.episodes[view.video.currentIndex]?.url ?? view.video.startUrl
    }
    TonalButton {
        Layout.fillWidth: true
        iconName: "add"
        text: AppStrings.text("创建房间", "Create Room")
        onClicked: actions.createRoom()
    }
    OutlinedButton {
        Layout.fillWidth: true
        iconName: "group_add"
        text: AppStrings.text("导入房间", "Import Room")
        onClicked: actions.importToRoom()
    }
}

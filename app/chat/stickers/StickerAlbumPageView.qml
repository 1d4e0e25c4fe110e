import QtQuick
import Kivora.Stickers
import Kivora.Ui

AppPage {
    id: view

    required property StickerSourceClient source
    required property stickerAlbum album

    title: album.name || "表情专辑"
    scroller: grid.view

    StickerAlbumPage {
        id: page

        source: view.source
        album: view.album
    }

    StickerGrid {
        id: grid

        anchors.fill: parent
        pages: page.stickers
        errorIcon: "cloud_off"
        emptyIcon: "photo_library"
        emptyTitle: "这个专辑是空的"
        onPicked: sticker => view.route.close(sticker)
    }
}

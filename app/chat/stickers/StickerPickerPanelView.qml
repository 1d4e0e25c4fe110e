import QtQuick
import Kivora.Stickers
import Kivora.Ui

/// Looks for stickers in the outside services: random ones, or albums by a keyword.
Item {
    id: view

    required property StickerSourceClient source
    readonly property Flickable scroller: panel.keyword === "" ? stickers.view : albums.view

    signal picked(stickerRecord sticker)

    StickerPickerPanel {
        id: panel

        source: view.source
        onPicked: sticker => view.picked(sticker)
    }

    SearchField {
        id: field

        objectName: "sticker-discover-search"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 12
        width: Math.min(parent.width, Columns.forms) - 32
        placeholderText: "搜索表情，如：猫猫、开心"
        pause: 500
        onSearched: panel.search(text)
    }
    StickerGrid {
        id: stickers

        anchors { top: field.bottom; bottom: parent.bottom }
        width: parent.width
        visible: panel.keyword === ""
        pages: panel.stickers
        errorIcon: "cloud_off"
        endText: "没有更多了"
        onPicked: sticker => view.picked(sticker)
    }
    PagedGridView {
        id: albums

        anchors { top: field.bottom; bottom: parent.bottom }
        width: parent.width
        visible: panel.keyword !== ""
        pages: panel.albums
        errorIcon: "cloud_off"
        endText: "没有更多了"
        minimumTileWidth: Math.max(1, (width - 2 * sideMargin - 2 * spacing) / 3 - 1)
        maximumColumns: 3
        maximumWidth: Columns.forms
        tileAspectRatio: 0.78
        tileExtraHeight: 0
        spacing: 12
        canRefresh: false
        emptyIcon: "search_off"
        emptyTitle: "没有找到「" + panel.keyword + "」相关的表情"
        delegate: StickerAlbumChip {
            required property stickerAlbum item

            objectName: "sticker-album-" + item.url
            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            album: item
            onClicked: panel.open(item)
        }
    }
}

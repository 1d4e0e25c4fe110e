import QtQuick
import Kivora.Stickers
import Kivora.Ui

/// Stickers to pick from, four beside each other. Those that the person has already are marked.
PagedGridView {
    id: grid

    signal picked(stickerRecord sticker)

    // A hair less than the share, so that four always fit.
    minimumTileWidth: Math.max(1, (width - 2 * sideMargin - 3 * spacing) / 4 - 1)
    maximumColumns: 4
    tileAspectRatio: 1
    tileExtraHeight: 0
    spacing: 10
    maximumWidth: Columns.forms
    canRefresh: false
    emptyIcon: "emoji_emotions"
    emptyTitle: "暂无表情"
    delegate: StickerChoiceTile {
        required property stickerRecord item

        objectName: "sticker-" + item.url
        width: GridView.view.tileWidth
        height: GridView.view.tileHeight
        url: item.url
        text: item.name
        isSelected: MyStickersStore.urls.includes(item.url)
        onClicked: grid.picked(item)
    }
}

import QtQuick
import Kivora.AdminStickers
import Kivora.Stickers
import Kivora.Ui

AppPage {
    id: view

    title: "表情商店管理"
    scroller: grid.view
    actions: IconButton {
        iconName: "refresh"
        text: "刷新"
        onClicked: store.reload()
    }

    GifStickerAdminPage {
        id: store

        filter: field.filter
    }

    SearchField {
        id: field

        anchors { left: grid.left; leftMargin: grid.sideMargin; right: addButton.left; rightMargin: 12 }
        y: 8
        placeholderText: "搜索表情名称..."
    }
    FilledButton {
        id: addButton

        anchors { right: grid.right; rightMargin: grid.sideMargin; verticalCenter: field.verticalCenter }
        iconName: "add"
        text: "添加"
        onClicked: store.add()
    }
    AdaptiveGrid {
        id: grid

        anchors { top: field.bottom; bottom: parent.bottom }
        width: parent.width
        visible: !store.isLoading && store.filteredItems.length > 0
        minimumTileWidth: Math.max(1, (width - 2 * sideMargin - 2 * spacing) / 3 - 1)
        maximumColumns: 3
        maximumWidth: Columns.lists
        tileAspectRatio: 0.75
        spacing: 12
        padding: 16
        model: store.filteredItems
        delegate: GifStoreEditorRow {
            required property stickerRecord modelData

            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            entry: modelData
            onEdited: store.update(modelData)
            onRemoved: store.remove(modelData)
        }
    }
    LoadingSpinner {
        anchors.centerIn: grid
        visible: store.isLoading
        label: "加载中"
    }
    EmptyStateView {
        anchors.fill: grid
        visible: !store.isLoading && store.filteredItems.length === 0 && store.hasFailed
        iconName: "error_outline"
        title: "加载失败"

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: store.reload()
        }
    }
    EmptyStateView {
        anchors.fill: grid
        visible: !store.isLoading && store.filteredItems.length === 0 && !store.hasFailed
        iconName: "emoji_emotions"
        title: field.filter !== "" ? "未找到匹配的表情" : "暂无表情"
    }
}

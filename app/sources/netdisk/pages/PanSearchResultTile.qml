import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A found share; pressing it opens the share.
TileInk {
    id: tile

    /// A PanSearchItem.
    required property var item
    property string keyword

    signal actionsAsked

    text: item.title || "未命名资源"
    horizontalPadding: 20
    verticalPadding: 12
    Accessible.description: item.metaLine

    contentItem: RowLayout {
        spacing: 8

        ColumnLayout {
            spacing: 4

            QueryHighlightText {
                Layout.fillWidth: true
                content: tile.text
                query: tile.keyword
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: tile.item.metaLine
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        IconButton {
            iconName: "more_vert"
            text: "更多操作"
            onClicked: tile.actionsAsked()
        }
    }
}

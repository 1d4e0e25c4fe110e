import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// The files that were found in one folder, out of sight until the card is opened.
Column {
    id: card

    required property QuarkSearchGroup group
    property string query

    signal folderOpened
    signal fileOpened(var file)

    spacing: 4

    SegmentedListItem {
        width: parent.width
        isLast: !card.group.isExpanded

        TileInk {
            text: card.group.title
            horizontalPadding: 16
            verticalPadding: 12
            Accessible.description: card.group.subtitle
            onClicked: card.group.isExpanded = !card.group.isExpanded

            contentItem: RowLayout {
                spacing: 12

                TileText {
                    title: card.group.title
                    subtitle: card.group.subtitle
                }
                TextButton {
                    visible: card.group.canOpen
                    text: "打开"
                    onClicked: card.folderOpened()
                }
                Icon {
                    name: card.group.isExpanded ? "expand_less" : "expand_more"
                    color: Theme.onSurfaceVariant
                }
            }
        }
    }
    Repeater {
        model: card.group.isExpanded ? card.group.entries : []
        delegate: SegmentedListItem {
            id: item

            required property var modelData
            required property int index

            width: card.width
            isFirst: false
            isLast: index === card.group.entries.length - 1

            QuarkEntryRow {
                entry: item.modelData
                query: card.query
                onClicked: card.fileOpened(entry)
            }
        }
    }
}

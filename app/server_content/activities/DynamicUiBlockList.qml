import QtQuick

/// All blocks of a page that the service describes.
Column {
    id: list

    /// As ActivityPage gives them.
    required property var blocks

    signal acted(var action)

    function isGap(block: var): bool { return block.type === "divider" || block.type === "spacer" }

    Repeater {
        model: list.blocks

        Item {
            id: place

            required property int index
            required property var modelData
            /// Dividers and spacers are distance enough.
            readonly property real gap: index === 0 || list.isGap(modelData) || list.isGap(list.blocks[index - 1]) ? 0 : 16

            width: list.width
            height: gap + renderer.height

            DynamicUiBlockRenderer {
                id: renderer

                y: place.gap
                width: parent.width
                block: place.modelData
                onActed: action => list.acted(action)
            }
        }
    }
}

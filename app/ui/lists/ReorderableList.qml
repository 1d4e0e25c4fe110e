import QtQuick
import Kivora.Ui

/// A list that a person puts in order, by dragging a row's handle or with the arrow keys on it. Its delegates
/// are ReorderableRows:
///
///     ReorderableList {
///         model: page.episodes
///         onMoved: (from, to) => page.moveEpisode(from, to)
///         delegate: ReorderableRow {
///             required property var item
///             ActionTile { title: item.name }
///         }
///     }
///
/// `moved` comes when a row has been let go. The page then moves it in its model, by row or by giving a new one.
AppListView {
    id: list

    /// The row that is under way, -1 for none, where it would land, and how far it was dragged.
    property int dragged: -1
    property int target: -1
    property real shift: 0
    property real draggedHeight: 0

    signal moved(int from, int to)

    function lift(index: int): void {
        draggedHeight = itemAtIndex(index).height
        shift = 0
        target = index
        dragged = index
    }
    function drag(by: real): void {
        shift = by
        const row = itemAtIndex(dragged)
        const middleOf = index => itemAtIndex(index)?.y + itemAtIndex(index)?.height / 2
        // The place of the last row whose middle has been passed.
        let place = dragged
        while (by > 0 && place < count - 1 && middleOf(place + 1) < row.y + row.height + by)
            ++place
        while (by < 0 && place > 0 && middleOf(place - 1) > row.y + by)
            --place
        target = place
    }
    function drop(): void {
        const from = dragged
        const to = target
        dragged = -1
        target = -1
        shift = 0
        if (from !== to && from >= 0)
            moved(from, to)
    }
    function step(from: int, by: int): void {
        const to = from + by
        if (to < 0 || to >= count)
            return
        moved(from, to)
        // A new model has new rows.
        Qt.callLater(() => {
            positionViewAtIndex(to, ListView.Contain)
            itemAtIndex(to)?.takeFocus()
        })
    }

    spacing: 4
    interactive: dragged < 0
    // The row that is carried lives on, however far the list moves under it.
    cacheBuffer: dragged < 0 ? 320 : 1e6

    // Near an edge the list follows the row.
    Timer {
        readonly property real top: list.dragged < 0 ? 0
            : (list.itemAtIndex(list.dragged)?.y ?? 0) + list.shift - list.contentY
        readonly property real beyond: list.dragged < 0 ? 0
            : top < 24 ? top - 24 : Math.max(0, top + list.draggedHeight + 24 - list.height)

        running: beyond !== 0
        interval: 16
        repeat: true
        onTriggered: {
            const least = list.originY - list.topMargin
            const most = Math.max(least, list.originY + list.contentHeight + list.bottomMargin - list.height)
            const next = Math.max(least, Math.min(most, list.contentY + beyond / 4))
            const way = next - list.contentY
            list.contentY = next
            list.drag(list.shift + way)
        }
    }
}

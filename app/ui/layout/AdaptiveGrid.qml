import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A grid with as many columns as fit. A tile takes its size from the view:
///
///     delegate: Tile { width: GridView.view.tileWidth; height: GridView.view.tileHeight }
Item {
    id: grid

    property alias model: view.model
    property alias delegate: view.delegate
    /// The grid itself, for those who scroll it.
    readonly property alias view: view
    required property real minimumTileWidth
    property real tileAspectRatio: 1
    /// Below what the ratio gives, for a line or two of text.
    property real tileExtraHeight: 0
    property real spacing: 8
    property int maximumColumns: 8
    property real padding: 0
    /// Of the column that the tiles stand in.
    property real maximumWidth: Infinity
    readonly property real sideMargin: padding + Math.max(0, Math.floor((width - maximumWidth) / 2))
    /// What scrolls it, when it is part of a longer page: it is as high as its content then, and still has tiles only
    /// for what is in sight.
    property Flickable scroller: null
    readonly property int columns: columnsFor(width - 2 * sideMargin)

    function columnsFor(available: real): int {
        if (!isFinite(available) || available <= 0)
            return 1
        const fitting = Math.floor((available + spacing) / (minimumTileWidth + spacing))
        return Math.max(1, Math.min(maximumColumns, fitting))
    }

    implicitHeight: view.contentHeight + view.topMargin + view.bottomMargin
    clip: !scroller

    GridView {
        id: view

        readonly property real tileWidth: Math.max(1, width / grid.columns - grid.spacing)
        readonly property real tileHeight: tileWidth / grid.tileAspectRatio + grid.tileExtraHeight

        /// Stays in sight while the page is scrolled past the grid's upper edge.
        function follow(): void {
            if (!grid.scroller)
                return
            const passed = Math.max(0, Math.min(-grid.mapToItem(grid.scroller, 0, 0).y, grid.height - height))
            y = passed
            contentY = passed
        }

        x: grid.sideMargin
        width: Math.max(1, grid.width - 2 * grid.sideMargin + grid.spacing)
        height: grid.scroller ? Math.min(grid.height, grid.scroller.height) : grid.height
        topMargin: grid.padding
        bottomMargin: grid.padding - grid.spacing
        // A hair less than the share, lest rounding cost the last column.
        cellWidth: tileWidth + grid.spacing - 0.001
        cellHeight: tileHeight + grid.spacing
        interactive: !grid.scroller
        keyNavigationEnabled: true
        // Its page scrolls to what has the focus.
        highlightFollowsCurrentItem: !grid.scroller
        containmentMask: reach
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {
            parent: grid
            anchors { top: parent.top; right: parent.right; bottom: parent.bottom }
            policy: grid.scroller ? T.ScrollBar.AlwaysOff : T.ScrollBar.AsNeeded
        }

        // Beside the tiles the wheel turns the grid, too.
        Item {
            id: reach

            parent: view
            x: -view.x
            width: grid.width
            height: view.height
        }
        // Whatever moves the grid in its page changes one of these.
        Connections {
            target: grid.scroller
            function onContentYChanged() { view.follow() }
            function onContentHeightChanged() { view.follow() }
            function onHeightChanged() { view.follow() }
        }
    }
}

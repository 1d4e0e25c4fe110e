import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Rows below each other, in a column that is never wider than is good to read. The list itself is as wide as its
/// place, so that the wheel turns it beside the rows, too, and its bar stands at the edge:
///
///     AppListView { anchors.fill: parent; sideMargin: 16; delegate: FilmCard { width: ListView.view.rowWidth } }
ListView {
    id: list

    property real maximumWidth: Columns.lists
    /// On the left and right within the column.
    property real sideMargin: 0
    /// For rows, headers and what stands above the list.
    readonly property real rowWidth: Math.max(0, Math.min(width, maximumWidth) - 2 * sideMargin)

    leftMargin: Math.max(0, Math.floor((width - rowWidth) / 2))
    rightMargin: leftMargin
    // By itself a list goes by its first margin for good.
    onLeftMarginChanged: contentX = -leftMargin
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    Accessible.role: Accessible.List
    T.ScrollBar.vertical: AppScrollBar {}
}

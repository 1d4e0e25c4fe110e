import QtQuick
import QtQuick.Templates as T
import Kivora.QuarkBrowser
import Kivora.Ui

/// A long list of what lies in the drive: DriveRows with a heading over each section.
ListView {
    id: list

    required property DriveRows rows
    property Selection selection: null
    property string query
    property string highlighted
    property string recommended
    property bool hasMenu: false
    property real sideMargin: 16
    property real endMargin: 32
    /// Stands at the end of a section's heading, with the section's name in `section`.
    property Component sectionEnd: null

    readonly property real rowWidth: width - 2 * sideMargin
    readonly property int posterColumns: Math.max(2, Math.min(8, Math.floor((rowWidth + 12) / 212)))
    readonly property int chipColumns: Math.max(1, Math.ceil((rowWidth + 8) / 80))

    signal opened(var entry)
    signal menuRequested(var entry)

    function setColumns(): void {
        rows.setColumns(DriveRows.Poster, posterColumns)
        rows.setColumns(DriveRows.VideoPoster, posterColumns)
        rows.setColumns(DriveRows.EpisodeChip, chipColumns)
    }

    model: rows
    spacing: 4
    bottomMargin: endMargin
    boundsBehavior: Flickable.DragOverBounds
    Accessible.role: Accessible.List
    T.ScrollBar.vertical: AppScrollBar {}
    onPosterColumnsChanged: setColumns()
    onChipColumnsChanged: setColumns()
    Component.onCompleted: setColumns()

    StaysAtTop { target: list }

    delegate: DriveListRow {
        x: list.sideMargin
        width: list.rowWidth
        // The count follows what is loaded.
        heading: isFirst && section !== "" && list.count > 0 ? list.rows.headerOf(section) : ""
        headingEnd: list.sectionEnd
        selection: list.selection
        query: list.query
        highlighted: list.highlighted
        recommended: list.recommended
        hasMenu: list.hasMenu
        columns: look === DriveRows.EpisodeChip ? list.chipColumns : list.posterColumns
        onOpened: entry => list.opened(entry)
        onMenuRequested: entry => list.menuRequested(entry)
    }
}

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

    /// While videos are chosen, Tab leads on to what can be done with them; see FocusGuide.
    readonly property bool isOneStop: selection?.isActive ?? false
    /// Where the arrow keys go through the tiles of a wall.
    property int column: 0

    signal opened(var entry)
    signal menuRequested(var entry)

    /// The next row from there on; while videos are chosen, the next one that holds some. Below 0 without one.
    function rowAfter(row: int, by: int): int {
        let next = row + by
        while (isOneStop && next >= 0 && next < count && !rows.hasVideo(next))
            next += by
        return next < count ? next : -1
    }
    function step(by: int): bool {
        const row = currentItem as DriveListRow
        if (by > 0 && row?.isHeadingFocused) {
            row.takeFocus()
            return true
        }
        let next = rowAfter(currentIndex, by)
        // The choice may have begun at a row that cannot be chosen.
        if (next < 0 && isOneStop && currentIndex >= 0 && !rows.hasVideo(currentIndex))
            next = rowAfter(currentIndex, -by)
        if (next >= 0)
            currentIndex = next
        return next >= 0 || isOneStop
    }
    /// The view and the keys stay at the same films, wherever these stand then.
    function setColumns(): void {
        const film = rows.fileAt(currentIndex, column)
        const isFilmShown = currentItem?.y < contentY + height && currentItem?.y + currentItem?.height > contentY
        const first = contentY > originY ? rows.fileAt(indexAt(sideMargin, contentY + spacing), 0) : ""
        rows.setColumns(DriveRows.Poster, posterColumns)
        rows.setColumns(DriveRows.VideoPoster, posterColumns)
        rows.setColumns(DriveRows.EpisodeChip, chipColumns)
        if (film === "")
            return
        column = rows.columnOf(film)
        currentIndex = rows.rowOf(film)
        if (first !== "")
            positionViewAtIndex(rows.rowOf(first), ListView.Beginning)
        if (isFilmShown)
            positionViewAtIndex(currentIndex, ListView.Contain)
        if (activeFocus)
            (currentItem as DriveListRow)?.takeFocus()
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

    Keys.onUpPressed: event => event.accepted = step(-1)
    Keys.onDownPressed: event => event.accepted = step(1)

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
        column: list.column
        onWalked: column => list.column = column
        onWalkedOut: by => {
            list.column = by > 0 ? 0 : columns - 1
            list.step(by)
        }
        onOpened: entry => {
            list.column = list.rows.columnOf(entry.fid)
            list.currentIndex = list.rows.rowOf(entry.fid)
            list.opened(entry)
        }
        onMenuRequested: entry => list.menuRequested(entry)
    }
}

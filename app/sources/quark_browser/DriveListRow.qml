import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// One row of DriveRows: an entry, or several tiles beside each other. The first row of a section has its heading
/// (those of a ListView keep the words of other folders).
Item {
    id: row

    required property string section
    required property int look
    required property var entries
    required property int place
    required property bool isFirst
    required property bool isLast

    property string heading
    /// Stands at the end of the heading, with the section's name in `section`.
    property Component headingEnd: null
    /// Those that are chosen; none for lists in which nothing is.
    property Selection selection: null
    property string query
    /// Ids of the entries that stand out: the next episode, the version that is chosen, the folder beside.
    property string highlighted
    property string recommended
    property int columns: 1
    /// The tile that the arrow keys reach.
    property int column: 0
    property bool hasMenu: false

    readonly property bool isHeadingFocused: action.activeFocus
    readonly property bool isSelecting: selection?.isActive ?? false
    readonly property real tileWidth: (width - 12 * (columns - 1)) / columns
    readonly property Component rowLook: SegmentedListItem {
        isFirst: row.isFirst
        isLast: row.isLast

        QuarkEntryRow {
            entry: row.entries[0]
            query: row.query
            hasMenu: row.hasMenu
            isSelecting: row.isSelecting
            isSelectable: !entry.isFolder && entry.isPlayable
            isSelected: row.isSelecting && row.selection.contains(entry.fid)
            isHighlighted: !row.isSelecting && entry.fid === row.highlighted
            onClicked: row.opened(entry)
            onMenuRequested: row.menuRequested(entry)
        }
    }
    readonly property Component folderLook: QuarkFolderCard {
        folder: row.entries[0]
        hasLongPress: row.hasMenu
        onClicked: row.opened(folder)
        onLongPressed: row.menuRequested(folder)
    }
    readonly property Component versionLook: Column {
        spacing: 12

        QuarkRecommendedTile {
            width: parent.width
            entry: row.entries[0]
            isSelected: entry.fid === row.highlighted
            isRecommended: entry.fid === row.recommended
            onClicked: row.opened(entry)
        }
        AppText {
            width: parent.width
            visible: row.isLast
            text: "一起看时对方也要从网盘拉流，体积小的版本更不容易卡。"
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
            wrapMode: Text.Wrap
        }
    }
    readonly property Component tilesLook: Row {
        spacing: row.look === DriveRows.EpisodeChip ? 8 : 12

        Repeater {
            model: row.entries
            delegate: row.look === DriveRows.Poster ? poster : row.look === DriveRows.VideoPoster ? video : chip
        }
    }

    signal opened(var entry)
    signal menuRequested(var entry)
    signal walked(int column)
    /// Aside, beyond the last tile or before the first.
    signal walkedOut(int by)

    function tiles(): var {
        const found = []
        for (let index = 0; index < (content.item?.children.length ?? 0); ++index)
            if (content.item.children[index].activeFocusOnTab)
                found.push(content.item.children[index])
        return found
    }
    function walk(by: int): bool {
        const all = tiles()
        const next = all.findIndex(tile => tile.activeFocus) + by
        if (all.length === 0 || look === DriveRows.Row)
            return false
        if (next < 0 || next >= all.length) {
            walkedOut(by)
        } else {
            walked(next)
            all[next].forceActiveFocus()
        }
        return true
    }

    /// By a tile, not by what stands in the heading.
    function takeFocus(): void {
        const all = tiles()
        const stop = all[Math.min(column, all.length - 1)] ?? content.nextItemInFocusChain()
        for (let item = stop; item; item = item.parent)
            if (item === content)
                stop.forceActiveFocus()
    }

    // A list gives the focus to its row, which shows it to nobody.
    onActiveFocusChanged: if (activeFocus) takeFocus()
    Keys.onLeftPressed: event => event.accepted = walk(-1)
    Keys.onRightPressed: event => event.accepted = walk(1)

    implicitHeight: title.height + content.implicitHeight
                    + (look === DriveRows.Row ? 0 : look === DriveRows.EpisodeChip ? 4 : 8)

    Component {
        id: poster

        QuarkVersionGroupTile {
            required property var modelData

            width: row.tileWidth
            entry: modelData
            isHighlighted: entry.fid === row.highlighted
            onClicked: row.opened(entry)
            onMenuRequested: row.menuRequested(entry)
        }
    }
    Component {
        id: video

        QuarkVideoTile {
            required property var modelData

            width: row.tileWidth
            entry: modelData
            onClicked: row.opened(entry)
            onMenuRequested: row.menuRequested(entry)
        }
    }
    Component {
        id: chip

        QuarkEpisodeChip {
            required property var modelData
            required property int index

            width: (row.width - 8 * (row.columns - 1)) / row.columns
            height: 44
            horizontalPadding: 4
            text: modelData.labelAt(row.place + index)
            isWatched: modelData.isWatched
            isSelected: row.selection?.contains(modelData.fid) ?? false
            onClicked: row.opened(modelData)
        }
    }
    Item {
        id: title

        width: parent.width
        height: row.heading !== "" ? 48 : 0
        visible: height > 0

        AppText {
            anchors.verticalCenter: parent.verticalCenter
            text: row.heading
            font: Theme.titleSmall
            Accessible.role: Accessible.Heading
        }
        Loader {
            id: action

            readonly property string section: row.section

            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            active: title.height > 0
            sourceComponent: row.headingEnd
        }
    }
    Loader {
        id: content

        y: title.height
        width: parent.width
        sourceComponent: row.look === DriveRows.Row ? row.rowLook
                       : row.look === DriveRows.FolderCard ? row.folderLook
                       : row.look === DriveRows.Version ? row.versionLook : row.tilesLook
    }
}

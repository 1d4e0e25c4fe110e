import QtQuick
import Kivora.Ui

/// A short list as one rounded block. Its children are the rows; those that a Repeater makes are
/// SegmentedListItems themselves:
///
///     SegmentedList {
///         ActionTile { … }
///         Repeater { model: …; SegmentedListItem { ActionTile { … } } }
///     }
Column {
    id: list

    default property list<Item> rows

    function arrange(): void {
        const shown = []
        for (let i = 0; i < children.length; ++i) {
            const row = children[i]
            if (!(row instanceof SegmentedListItem))
                continue
            // A row of several parts has no height before it has a width.
            row.width = Qt.binding(() => list.width)
            if (row.implicitHeight > 0)
                shown.push(row)
        }
        shown.forEach((row, index) => {
            row.isFirst = index === 0
            row.isLast = index === shown.length - 1
        })
    }

    spacing: 4
    onChildrenChanged: Qt.callLater(arrange)
    onImplicitHeightChanged: Qt.callLater(arrange)
    Component.onCompleted: {
        for (let i = 0; i < rows.length; ++i) {
            const row = rows[i]
            if (row instanceof Repeater || row instanceof SegmentedListItem)
                row.parent = list
            else
                place.createObject(list, { tile: row })
        }
        arrange()
    }

    Component {
        id: place

        SegmentedListItem {}
    }
}

import QtQuick

/// What stands over the rows of a list and scrolls with them. It comes together with them:
///
///     PagedListView { id: list; header: ListHead { rows: list; … } }
Item {
    id: head

    default property alias content: column.data
    required property ListView rows
    required property real sideInset
    property real heightBefore: 0

    width: rows.width
    height: rows.count > 0 ? column.height : 0
    visible: height > 0
    // It grows upwards, out of sight.
    onHeightChanged: {
        if (rows.contentY <= 1 - heightBefore)
            rows.positionViewAtBeginning()
        heightBefore = height
    }

    Column {
        id: column

        x: head.sideInset
        width: parent.width - 2 * x
        topPadding: 8
        bottomPadding: 12
        spacing: 16
    }
}

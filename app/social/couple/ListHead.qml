import QtQuick
import Kivora.Ui

/// What stands over the rows of a list and scrolls with them. It comes together with them:
///
///     PagedListView { id: list; header: ListHead { rows: list; … } }
Item {
    id: head

    default property alias content: column.data
    required property AppListView rows
    property real heightBefore: 0
    property bool isGoing: false

    width: rows.rowWidth
    height: rows.count > 0 ? column.height : 0
    visible: height > 0
    // It grows upwards, out of sight. Not at once: the list may be laying out its rows, and what it lets go of
    // twice ends the program.
    onHeightChanged: Qt.callLater(showStart)
    Component.onDestruction: isGoing = true

    function showStart(): void {
        if (isGoing)
            return
        if (rows.contentY <= 1 - heightBefore)
            rows.positionViewAtBeginning()
        heightBefore = height
    }

    Column {
        id: column

        width: parent.width
        topPadding: 8
        bottomPadding: 12
        spacing: 16
    }
}

import QtQuick
import Kivora.Ui

/// A row of a ReorderableList around its one child, with the handle to move it by.
Item {
    id: row

    required property int index
    default property alias tile: place.tile
    property bool canMove: true
    property color color: Tones.card
    readonly property ReorderableList list: ListView.view as ReorderableList
    readonly property bool isDragged: list && list.dragged === index
    /// How far it makes way for the one that is dragged.
    readonly property real way: {
        if (!list || list.dragged < 0 || isDragged)
            return 0
        const room = list.draggedHeight + list.spacing
        if (index > list.dragged && index <= list.target)
            return -room
        return index < list.dragged && index >= list.target ? room : 0
    }

    // The handle stands at the end of the tile.
    Component.onCompleted: if (tile && "rightPadding" in tile) tile.rightPadding = 56

    function takeFocus(): void { handle.forceActiveFocus(Qt.TabFocusReason) }

    width: list?.rowWidth ?? 0
    implicitHeight: place.implicitHeight
    height: implicitHeight
    z: isDragged ? 1 : 0

    SegmentedListItem {
        id: place

        width: row.width
        isFirst: row.index === 0 || row.isDragged
        isLast: row.index === (row.list?.count ?? 0) - 1 || row.isDragged
        color: row.isDragged ? Theme.surfaceContainerHigh : row.color

        transform: Translate {
            y: row.isDragged ? row.list.shift : row.way

            // Only while something is dragged: after that the rows are where they belong.
            Behavior on y {
                enabled: !row.isDragged && row.list !== null && row.list.dragged >= 0
                NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut }
            }
        }
    }
    IconButton {
        id: handle

        anchors { right: parent.right; rightMargin: 8 }
        y: (row.height - height) / 2 + (row.isDragged ? row.list.shift : row.way)
        visible: row.canMove
        iconName: "drag_handle"
        text: AppStrings.text("移动（↑ ↓）", "Move (↑ ↓)")
        Keys.onUpPressed: row.list.step(row.index, -1)
        Keys.onDownPressed: row.list.step(row.index, 1)

        MouseArea {
            property real start: 0

            anchors.fill: parent
            cursorShape: pressed ? Qt.ClosedHandCursor : Qt.OpenHandCursor
            preventStealing: true
            onPressed: mouse => {
                start = mapToItem(row.list.contentItem, mouse.x, mouse.y).y
                row.list.lift(row.index)
            }
            onPositionChanged: mouse => row.list.drag(mapToItem(row.list.contentItem, mouse.x, mouse.y).y - start)
            onReleased: row.list.drop()
            onCanceled: row.list.drop()
        }
    }
}

import QtQuick
import Kivora.Ui

/// One row of a grouped list. Its corners join those of its neighbours, and all of it answers a press on
/// the tile inside. In a ListView (spacing: 4) it is the delegate:
///
///     SegmentedListItem {
///         width: ListView.view.width
///         isFirst: index === 0
///         isLast: index === ListView.view.count - 1
///         ActionTile { … }
///     }
PressScaleScope {
    id: row

    property bool isFirst: true
    property bool isLast: true
    property real topRadius: isFirst ? 24 : 4
    property real bottomRadius: isLast ? 24 : 4
    property color color: Tones.card

    /// 1 while all corners are round.
    property real roundness: isPressed ? 1 : 0
    readonly property real drawnTop: topRadius + (24 - topRadius) * roundness
    readonly property real drawnBottom: bottomRadius + (24 - bottomRadius) * roundness

    Behavior on roundness {
        NumberAnimation {
            duration: Motion.duration(250)
            easing: Theme.curveInOut
        }
    }

    data: [
        RoundedBox {
            anchors.fill: parent
            color: row.color
            topLeftRadius: row.drawnTop
            topRightRadius: row.drawnTop
            bottomLeftRadius: row.drawnBottom
            bottomRightRadius: row.drawnBottom
        },
        InkOverlay {
            anchors.fill: parent
            isPressed: row.isPressed
            isHovered: row.isHovered
            isFocused: row.isFocused
            topLeftRadius: row.drawnTop
            topRightRadius: row.drawnTop
            bottomLeftRadius: row.drawnBottom
            bottomRightRadius: row.drawnBottom
        }
    ]
}

import QtQuick
import Kivora.Ui

/// The thin border by which the window is resized, since it has none of the system's.
Item {
    id: edges

    readonly property int thickness: 5
    readonly property int corner: 12

    visible: !DesktopWindow.isMaximized && !DesktopWindow.isFullScreen

    component Edge: MouseArea {
        required property int sides

        width: edges.corner
        height: edges.corner
        cursorShape: {
            switch (sides) {
            case Qt.LeftEdge:
            case Qt.RightEdge:
                return Qt.SizeHorCursor
            case Qt.TopEdge:
            case Qt.BottomEdge:
                return Qt.SizeVerCursor
            case Qt.TopEdge | Qt.LeftEdge:
            case Qt.BottomEdge | Qt.RightEdge:
                return Qt.SizeFDiagCursor
            default:
                return Qt.SizeBDiagCursor
            }
        }
        // Not from the press on: after a mere click the window would stick to the pointer.
        onPositionChanged: DesktopWindow.startResize(sides)
    }

    Edge { sides: Qt.LeftEdge; width: edges.thickness; height: parent.height }
    Edge { sides: Qt.RightEdge; width: edges.thickness; height: parent.height; anchors.right: parent.right }
    Edge { sides: Qt.TopEdge; height: edges.thickness; width: parent.width }
    Edge { sides: Qt.BottomEdge; height: edges.thickness; width: parent.width; anchors.bottom: parent.bottom }
    Edge { sides: Qt.TopEdge | Qt.LeftEdge; height: edges.thickness }
    Edge { sides: Qt.TopEdge | Qt.RightEdge; height: edges.thickness; anchors.right: parent.right }
    Edge { sides: Qt.BottomEdge | Qt.LeftEdge; anchors.bottom: parent.bottom }
    Edge {
        sides: Qt.BottomEdge | Qt.RightEdge
        anchors { right: parent.right; bottom: parent.bottom }
    }
}

import QtQuick
import Kivora.Ui

/// A row that a finger pushes away to the left. With a mouse, removing is an entry in the menu of the row.
///
///     SwipeToRemove { onRemoveRequested: page.remove(item.key); HistoryCard { … } }
///
/// It springs back by itself: the row is gone when the model says so.
Item {
    id: row

    default property alias content: slider.data
    property bool canSwipe: true
    property real radius: Theme.radiusCard

    signal removeRequested

    implicitHeight: (slider.children[0] as Item)?.implicitHeight ?? 0

    Rectangle {
        anchors.fill: parent
        visible: slider.x < 0
        radius: row.radius
        color: Theme.errorContainer

        Icon {
            anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
            name: "delete"
            color: Theme.onErrorContainer
        }
    }
    Item {
        id: slider

        width: parent.width
        height: parent.height

        Behavior on x {
            enabled: !swipe.active
            NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut }
        }
    }
    DragHandler {
        id: swipe

        target: slider
        enabled: row.canSwipe
        acceptedDevices: PointerDevice.TouchScreen
        yAxis.enabled: false
        xAxis { minimum: -row.width; maximum: 0 }
        onActiveChanged: {
            if (active)
                return
            if (slider.x < -row.width / 3)
                row.removeRequested()
            slider.x = 0
        }
    }
}

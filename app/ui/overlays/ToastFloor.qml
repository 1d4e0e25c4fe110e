import QtQuick
import Kivora.Ui

/// Inside a bar at the foot of a page it keeps toasts above the bar: Rectangle { …; ToastFloor {} }
Item {
    anchors.fill: parent
    Component.onCompleted: ToastFloors.add(this)
    Component.onDestruction: ToastFloors.remove(this)
}

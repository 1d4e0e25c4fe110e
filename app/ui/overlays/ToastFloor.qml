import QtQuick
import Kivora.Ui

/// Inside a bar near the foot of the window it keeps toasts above the bar: Rectangle { …; ToastFloor {} }
Item {
    anchors.fill: parent
    onVisibleChanged: ToastFloors.measure()
    onHeightChanged: ToastFloors.measure()
    Component.onCompleted: ToastFloors.add(this)
    Component.onDestruction: ToastFloors.remove(this)
}

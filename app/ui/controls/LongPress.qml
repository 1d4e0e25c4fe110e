import QtQuick
import Kivora.Ui

/// Asks for what else can be done with its parent: a long press of a finger, a right click or the menu key.
/// LongPress { onRequested: point => menu.popup(point) }. While it is disabled, the menu key asks what lies around.
Item {
    id: root

    /// It turns true before the parent hears of the finger.
    readonly property bool isTouched: finger.pressed

    signal requested(point position)

    anchors.fill: parent
    Component.onCompleted: parent.Keys.pressed.connect(event => {
        if (event.key !== Qt.Key_Menu || !enabled)
            return;
        event.accepted = true;
        requested(Qt.point(width / 2, height / 2));
    })

    TapHandler {
        acceptedButtons: Qt.RightButton
        // A finger has no buttons, and each tap would count.
        acceptedDevices: PointerDevice.AllDevices & ~PointerDevice.TouchScreen
        gesturePolicy: TapHandler.ReleaseWithinBounds
        onTapped: point => root.requested(point.position)
    }
    TapHandler {
        id: finger

        acceptedDevices: PointerDevice.TouchScreen
        onLongPressed: {
            Presses.cancel(root.parent);
            root.requested(point.position);
        }
    }
}

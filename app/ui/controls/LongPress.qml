import QtQuick

/// Asks for what else can be done with its parent: a long press of a finger, a right click or the menu key.
/// LongPress { onRequested: point => menu.popup(point) }. While it is disabled, the menu key asks what lies around.
Item {
    id: root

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
        gesturePolicy: TapHandler.ReleaseWithinBounds
        onTapped: point => root.requested(point.position)
    }
    TapHandler {
        acceptedDevices: PointerDevice.TouchScreen
        onLongPressed: root.requested(point.position)
    }
}

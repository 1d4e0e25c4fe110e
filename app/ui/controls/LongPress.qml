import QtQuick

/// Asks for what else can be done with its parent: a long press of a finger, a right click or the menu key.
/// LongPress { onRequested: point => menu.popup(point) }. While it is disabled, the menu key asks what lies around.
Item {
    id: root

    signal requested(point position)

    /// Else the parent would take the finger that is lifted for a click.
    function endPress(): void {
        pause.when = true;
        pause.when = false;
    }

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
        acceptedDevices: PointerDevice.TouchScreen
        onLongPressed: {
            const place = point.position;
            root.endPress();
            root.requested(place);
        }
    }
    Binding {
        id: pause

        target: root.parent
        property: "enabled"
        value: false
        when: false
    }
}

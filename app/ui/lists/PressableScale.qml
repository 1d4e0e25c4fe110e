import QtQuick

/// Lets its child shrink a little while it is pressed. The child handles the press itself.
Item {
    id: wrapper

    default property alias content: wrapper.data
    property real pressedScale: 0.975
    property bool isEnabled: true
    readonly property bool isPressed: isEnabled && pointer.active

    implicitWidth: childrenRect.width
    implicitHeight: childrenRect.height
    scale: isPressed ? pressedScale : 1

    Behavior on scale {
        NumberAnimation {
            duration: wrapper.isPressed ? 80 : 180
            easing.type: Easing.BezierSpline
            easing.bezierCurve: wrapper.isPressed ? [0, 0, 0.58, 1, 1, 1] : [0.175, 0.885, 0.32, 1.275, 1, 1]
        }
    }

    PointHandler {
        id: pointer

        acceptedButtons: Qt.LeftButton
    }
}

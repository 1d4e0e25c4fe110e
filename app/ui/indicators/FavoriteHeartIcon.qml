import QtQuick
import Kivora.Ui

/// The heart of something that can be a favourite: FavoriteHeartIcon { isOn: film.isFavorite }
Item {
    id: root

    property bool isOn: false
    property int size: 24
    property color offColor: Theme.onSurfaceVariant
    /// A heart that is on from the start does not jump.
    property bool isAnimated: false

    implicitWidth: size
    implicitHeight: size
    Component.onCompleted: isAnimated = true

    component Heart: Icon {
        id: heart

        property bool isShown: false

        size: root.size
        opacity: isShown ? 1 : 0
        onIsShownChanged: {
            arrival.stop();
            leaving.stop();
            if (root.isAnimated)
                (isShown ? arrival : leaving).start();
        }

        Behavior on opacity {
            enabled: root.isAnimated
            NumberAnimation { duration: Theme.durationShort }
        }
        NumberAnimation {
            id: arrival
            target: heart
            property: "scale"
            from: 0.72
            to: 1
            duration: Motion.duration(260)
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.175, 0.885, 0.32, 1.275, 1, 1]
        }
        NumberAnimation {
            id: leaving
            target: heart
            property: "scale"
            to: 0.72
            duration: Motion.duration(260)
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.42, 0, 1, 1, 1, 1]
        }
    }

    Heart {
        name: "favorite"
        isShown: root.isOn
        color: Theme.error
    }
    Heart {
        name: "favorite_border"
        isShown: !root.isOn
        color: root.offColor
    }
}

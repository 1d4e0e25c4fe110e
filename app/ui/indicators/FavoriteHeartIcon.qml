import QtQuick
import Kivora.Ui

/// The heart of something that can be a favourite: FavoriteHeartIcon { isOn: film.isFavorite }
Item {
    id: root

    property bool isOn: false
    property int size: 24
    property color offColor: Theme.onSurfaceVariant

    implicitWidth: size
    implicitHeight: size
    onIsOnChanged: swap.restart()

    Icon {
        id: full
        name: "favorite"
        size: root.size
        color: Theme.error
        opacity: root.isOn ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
    }
    Icon {
        id: hollow
        name: "favorite"
        isOutlined: true
        size: root.size
        color: root.offColor
        opacity: root.isOn ? 0 : 1
        Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
    }

    ParallelAnimation {
        id: swap

        NumberAnimation {
            target: root.isOn ? full : hollow
            property: "scale"
            from: 0.72
            to: 1
            duration: Motion.duration(260)
            easing: Theme.curveOvershoot
        }
        NumberAnimation {
            target: root.isOn ? hollow : full
            property: "scale"
            to: 0.72
            duration: Motion.duration(260)
            easing.type: Easing.InQuad
        }
    }
}

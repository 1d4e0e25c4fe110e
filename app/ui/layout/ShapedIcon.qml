import QtQuick
import Kivora.Ui

/// An icon on a soft four-lobed badge.
Item {
    id: badge

    required property string iconName
    property bool isOutlined: false
    property real size: 40
    property real iconSize: size / 2
    property alias background: shape.color
    property color foreground: Theme.onSecondaryContainer

    implicitWidth: size
    implicitHeight: size

    LobedShape {
        id: shape

        anchors.fill: parent
        color: Theme.secondaryContainer
    }
    Icon {
        anchors.centerIn: parent
        name: badge.iconName
        isOutlined: badge.isOutlined
        size: badge.iconSize
        color: badge.foreground
    }
}

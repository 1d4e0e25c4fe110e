import QtQuick
import Kivora.Ui

/// One of the buttons of the window's title bar. Tab passes over it, as it does in other windows.
Rectangle {
    id: button

    required property string icon
    required property string label
    property bool isOnDark: false
    property color hoverColour: isOnDark ? "#1FFFFFFF" : "#14000000"
    property color hoverIconColour: iconColour
    readonly property color iconColour: isOnDark ? "#E6FFFFFF" : "#DE000000"

    signal clicked

    width: 46
    height: 32
    color: area.containsMouse ? hoverColour : "transparent"
    opacity: area.pressed ? 0.7 : 1
    Accessible.role: Accessible.Button
    Accessible.name: label
    Accessible.onPressAction: clicked()

    Icon {
        anchors.centerIn: parent
        name: button.icon
        size: 16
        color: area.containsMouse ? button.hoverIconColour : button.iconColour
    }
    MouseArea {
        id: area
        anchors.fill: parent
        hoverEnabled: true
        onClicked: button.clicked()
    }
}

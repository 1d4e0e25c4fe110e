import QtQuick
import Kivora.Player
import Kivora.Ui

/// A few words over the picture that come and go.
Rectangle {
    id: root

    property string iconName
    property string text
    property bool isShown: false

    width: row.implicitWidth + 28
    height: 36
    radius: height / 2
    color: PlayerColours.badge
    opacity: isShown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: 150 } }

    Row {
        id: row
        anchors.centerIn: parent
        spacing: 6

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            visible: root.iconName !== ""
            name: root.iconName
            size: 18
            color: PlayerColours.content
        }
        AppText {
            anchors.verticalCenter: parent.verticalCenter
            text: root.text
            color: PlayerColours.content
            font.pixelSize: 14
            font.weight: Font.Medium
        }
    }
}

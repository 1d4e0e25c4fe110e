import QtQuick
import Kivora.Player
import Kivora.Ui

/// A button on a panel over the picture.
PlayerButton {
    id: root

    property string iconName

    implicitHeight: 36
    fill: Qt.alpha(PlayerColours.content, 0.1)
    opacity: enabled ? 1 : 0.38

    contentItem: Item {
        Row {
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
                width: Math.min(implicitWidth, root.width - (root.iconName !== "" ? 40 : 16))
                text: root.text
                color: PlayerColours.content
                font.pixelSize: 13
                elide: Text.ElideRight
            }
        }
    }
}

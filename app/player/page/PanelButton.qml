import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// A button on a panel over the picture.
T.Button {
    id: root

    property string iconName

    implicitHeight: 36
    hoverEnabled: true
    focusPolicy: Qt.TabFocus
    opacity: enabled ? 1 : 0.38
    Accessible.name: text

    background: Rectangle {
        radius: Theme.radiusSmall
        color: Qt.alpha(PlayerColours.content, 0.1)
        StateLayer {
            control: root
            radius: parent.radius
            color: PlayerColours.content
        }
    }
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

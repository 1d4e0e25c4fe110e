import QtQuick
import Kivora.Player
import Kivora.Ui

/// One choice on a panel, or something to do.
PlayerButton {
    id: root

    property string iconName
    property bool isChosen: false
    property bool isAction: false
    readonly property color contentColor: isAction ? PlayerColours.accent
                                        : isChosen ? PlayerColours.content : Qt.alpha(PlayerColours.content, 0.78)

    width: parent?.width ?? 0
    implicitHeight: 40
    fill: isChosen ? PlayerColours.chosen : "transparent"
    Accessible.checked: isChosen

    contentItem: Item {
        Icon {
            id: icon
            anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
            visible: root.iconName !== ""
            width: visible ? implicitWidth : 0
            name: root.iconName
            size: 16
            color: root.contentColor
        }
        AppText {
            anchors {
                left: icon.right
                leftMargin: icon.visible ? 8 : 0
                right: mark.left
                rightMargin: 8
                verticalCenter: parent.verticalCenter
            }
            text: root.text
            color: root.contentColor
            font.pixelSize: 14
            font.weight: root.isChosen ? Font.DemiBold : Font.Normal
            elide: Text.ElideRight
        }
        Icon {
            id: mark
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            visible: root.isChosen
            name: "check"
            size: 18
            color: PlayerColours.accent
        }
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Something to do in RoomInfoCard.
T.AbstractButton {
    id: action

    required property string iconName

    width: parent?.width ?? 0
    implicitHeight: 36
    hoverEnabled: true
    Accessible.role: Accessible.Button
    Accessible.name: text

    EnterPresses {}
    HandCursor {}
    background: Item {
        StateLayer {
            control: action
            anchors.leftMargin: -6
            anchors.rightMargin: -6
            radius: Theme.radiusSmall
            color: Theme.onSurface
        }
        FocusRing {
            control: action
            radius: Theme.radiusSmall
        }
    }
    contentItem: Item {
        Icon {
            id: icon

            anchors.verticalCenter: parent.verticalCenter
            name: action.iconName
            isOutlined: true
            size: 18
        }
        AppText {
            anchors { left: icon.right; leftMargin: 8; right: chevron.left; verticalCenter: parent.verticalCenter }
            text: action.text
        }
        Icon {
            id: chevron

            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            name: "chevron_right"
            size: 18
        }
    }
}

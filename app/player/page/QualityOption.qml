import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One quality to choose.
T.Button {
    id: root

    property string note
    property bool isChosen: false

    implicitHeight: 60
    hoverEnabled: true
    Accessible.role: Accessible.RadioButton
    Accessible.name: text
    Accessible.checked: isChosen

    background: Rectangle {
        color: root.isChosen ? Qt.alpha(Theme.primary, 0.08) : "transparent"
        StateLayer {
            control: root
            color: Theme.onSurface
        }
    }
    contentItem: Item {
        Column {
            anchors { left: parent.left; leftMargin: 24; right: mark.left; rightMargin: 12; verticalCenter: parent.verticalCenter }
            spacing: 2
            AppText {
                width: parent.width
                text: root.text
                font: Theme.bodyLarge
                color: !root.enabled ? Qt.alpha(Theme.onSurface, 0.38) : root.isChosen ? Theme.primary : Theme.onSurface
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: root.note
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        Icon {
            id: mark
            anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
            name: "check"
            color: Theme.primary
            opacity: root.isChosen ? 1 : 0
        }
    }
}

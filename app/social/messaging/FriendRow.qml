import QtQuick
import QtQuick.Templates as T
import Kivora.Messaging
import Kivora.Ui

/// Somebody who can be chosen, and what became of it.
T.AbstractButton {
    id: row

    required property friendEntry entry
    property bool isLocked: false

    signal toggled

    implicitHeight: 64
    horizontalPadding: 12
    hoverEnabled: true
    Accessible.role: Accessible.CheckBox
    text: entry.username
    Accessible.name: text
    Accessible.description: entry.note
    Accessible.checkable: !entry.isSent
    Accessible.checked: entry.isSelected
    onClicked: if (!isLocked && !entry.isSent) toggled()

    EnterPresses {}
    background: Rectangle {
        radius: 16
        color: row.entry.isSelected ? Theme.secondaryContainer : Tones.card

        StateLayer {
            control: row
            radius: parent.radius
            color: Theme.onSurface
        }
        FocusRing {
            control: row
            radius: parent.radius + 3
        }
    }
    contentItem: Item {
        Avatar {
            id: avatar

            anchors.verticalCenter: parent.verticalCenter
            name: row.entry.username
            source: row.entry.avatarUrl
            size: 42
            opacity: row.entry.isSent ? 0.55 : 1
        }
        Column {
            anchors {
                left: avatar.right
                leftMargin: 12
                right: mark.left
                rightMargin: 12
                verticalCenter: parent.verticalCenter
            }
            spacing: 2

            AppText {
                width: parent.width
                text: row.entry.username
                font.pixelSize: 15
                font.weight: Font.DemiBold
            }
            AppText {
                width: parent.width
                text: row.entry.note
                font.pixelSize: 12
                color: row.entry.hasFailed ? Theme.error : Theme.onSurfaceVariant
            }
        }
        Icon {
            id: mark

            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            name: row.entry.isSent || row.entry.isSelected ? "check_circle" : "radio_button_unchecked"
            color: row.entry.isSent ? Theme.outline : row.entry.isSelected ? Theme.primary : Theme.onSurfaceVariant
        }
    }
}

import QtQuick
import QtQuick.Templates as T
import Kivora.Settings
import Kivora.Ui

/// Light, dark, or by the time of day.
T.AbstractButton {
    id: card

    required property int mode
    required property string iconName
    required property string caption
    readonly property bool isCurrent: ThemeProvider.themeMode === mode

    implicitHeight: 132
    padding: 14
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.RadioButton
    Accessible.name: text
    Accessible.checkable: true
    Accessible.checked: isCurrent
    onClicked: ThemeProvider.themeMode = mode

    /// From 0 to 1 as the card becomes the chosen one.
    property real choice: isCurrent ? 1 : 0
    Behavior on choice { NumberAnimation { duration: Motion.duration(220); easing: Theme.curveOut } }

    EnterPresses {}

    background: Rectangle {
        radius: Theme.radiusCard
        color: Tones.card
        border { width: 1; color: Theme.outlineVariant }

        Rectangle {
            anchors.fill: parent
            radius: parent.radius
            color: Theme.primaryContainer
            border { width: 2; color: Theme.primary }
            opacity: card.choice
        }
        StateLayer {
            control: card
            radius: parent.radius
            color: Theme.onSurface
        }
        FocusRing {
            control: card
            radius: parent.radius + 3
        }
    }
    contentItem: Item {
        Rectangle {
            width: 44
            height: 44
            radius: 22
            color: Tones.chip

            Rectangle {
                anchors.fill: parent
                radius: parent.radius
                color: Theme.primary
                opacity: card.choice
            }
            Icon {
                anchors.centerIn: parent
                name: card.iconName
                size: 22
                color: card.isCurrent ? Theme.onPrimary : Theme.onSurfaceVariant
            }
            Rectangle {
                x: 30
                y: -4
                width: 18
                height: 18
                radius: 9
                color: Theme.onPrimaryContainer
                scale: card.choice

                Icon {
                    anchors.centerIn: parent
                    name: "check"
                    size: 12
                    color: Theme.primaryContainer
                }
            }
        }
        Column {
            anchors.bottom: parent.bottom
            width: parent.width
            spacing: 1

            AppText {
                width: parent.width
                text: card.text
                font.pixelSize: Theme.titleMedium.pixelSize
                font.weight: Font.Bold
                color: card.isCurrent ? Theme.onPrimaryContainer : Theme.onSurface
            }
            AppText {
                width: parent.width
                text: card.caption
                font: Theme.bodySmall
                color: card.isCurrent ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
            }
        }
    }
}

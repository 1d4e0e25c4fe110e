import QtQuick
import QtQuick.Templates as T
import Kivora.Settings
import Kivora.Ui

/// Light, dark, or by the time of day.
T.RadioButton {
    id: card

    required property int mode
    required property string iconName
    required property string caption

    implicitHeight: 132
    padding: 14
    hoverEnabled: true
    autoExclusive: false
    checkable: false
    checked: ThemeProvider.themeMode === mode
    Accessible.name: text
    Accessible.checkable: true
    Accessible.checked: checked
    onClicked: ThemeProvider.themeMode = mode
    Keys.onReturnPressed: click()
    Keys.onEnterPressed: click()

    component Fade: ColorAnimation { duration: Motion.duration(220); easing: Theme.curveOut }

    background: Rectangle {
        radius: Theme.radiusCard
        color: card.checked ? Theme.primaryContainer : Tones.card
        border.width: card.checked ? 2 : 1
        border.color: card.checked ? Theme.primary : Theme.outlineVariant
        Behavior on color { Fade {} }
        Behavior on border.color { Fade {} }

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
            color: card.checked ? Theme.primary : Tones.chip
            Behavior on color { Fade {} }

            Icon {
                anchors.centerIn: parent
                name: card.iconName
                size: 22
                color: card.checked ? Theme.onPrimary : Theme.onSurfaceVariant
            }
            Rectangle {
                x: 30
                y: -4
                width: 18
                height: 18
                radius: 9
                color: Theme.onPrimaryContainer
                scale: card.checked ? 1 : 0
                Behavior on scale { NumberAnimation { duration: Motion.duration(220); easing: Theme.curveOut } }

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
                color: card.checked ? Theme.onPrimaryContainer : Theme.onSurface
            }
            AppText {
                width: parent.width
                text: card.caption
                font: Theme.bodySmall
                color: card.checked ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
            }
        }
    }
}

import QtQuick
import Kivora.Ui

/// A day of the week with the number of its titles.
TileInk {
    id: chip

    required property string label
    required property int count
    required property bool isSelected
    readonly property color contentColor: isSelected ? Theme.onPrimary : Theme.onSurface

    text: label
    implicitHeight: 56
    horizontalPadding: 2
    verticalPadding: 8
    Accessible.role: Accessible.RadioButton
    Accessible.description: `${count} 部`
    Accessible.checkable: true
    Accessible.checked: isSelected

    background: Rectangle {
        radius: Theme.radiusMedium
        color: chip.isSelected ? Theme.primary : Tones.card

        Behavior on color { ColorAnimation { duration: Theme.durationMedium } }

        StateLayer {
            control: chip
            radius: Theme.radiusMedium
            color: chip.contentColor
        }
        FocusRing {
            control: chip
            radius: Theme.radiusMedium + 3
        }
    }

    Column {
        spacing: 2

        AppText {
            width: parent.width
            text: chip.label
            color: chip.isSelected ? chip.contentColor : Theme.onSurfaceVariant
            font: Theme.labelMedium
            horizontalAlignment: Text.AlignHCenter
            Accessible.ignored: true
        }
        AppText {
            width: parent.width
            text: chip.count
            color: chip.contentColor
            font.pixelSize: 16
            font.weight: Font.Bold
            horizontalAlignment: Text.AlignHCenter
            Accessible.ignored: true
        }
    }
}

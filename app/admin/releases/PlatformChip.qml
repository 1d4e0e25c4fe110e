import QtQuick
import Kivora.AdminReleases
import Kivora.Ui

/// A system to narrow the versions down to, and how many it has.
BaseChip {
    id: chip

    required property appSystem system
    required property int count

    checkable: true
    text: system.label
    iconName: system.icon
    Accessible.role: Accessible.RadioButton
    Accessible.name: `${text} ${count}`

    contentItem: Row {
        spacing: 6

        IconLabel {
            height: parent.height
            iconName: chip.iconName
            text: chip.text
            font: chip.font
            color: chip.shownContentColor
        }
        AppText {
            height: parent.height
            text: chip.count
            color: chip.shownContentColor
            font.pixelSize: chip.font.pixelSize
            font.weight: Font.Bold
            verticalAlignment: Text.AlignVCenter
            Accessible.ignored: true
        }
    }
}

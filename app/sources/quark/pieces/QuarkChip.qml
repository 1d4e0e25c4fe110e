import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the drive's chips share: a word that can be chosen.
T.AbstractButton {
    id: chip

    property bool isSelected: false
    /// Stands after the word, quieter.
    property string note
    property color selectedColor: Theme.secondaryContainer
    property color selectedTextColor: Theme.onSecondaryContainer
    property color textColor: Theme.onSurfaceVariant
    property color backColor: Tones.chip
    property bool isOutlined: false
    property real radius: height / 2
    property int weight: isSelected ? Font.Bold : Font.Medium

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: 36
    horizontalPadding: 14
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    scale: down ? 0.97 : 1
    Accessible.role: Accessible.RadioButton
    Accessible.checkable: true
    Accessible.checked: isSelected
    Accessible.name: text

    EnterPresses {}
    HandCursor {}

    background: Rectangle {
        radius: chip.radius
        color: chip.isSelected ? chip.selectedColor : chip.backColor
        border { width: chip.isOutlined && !chip.isSelected ? 1 : 0; color: Theme.outlineVariant }

        StateLayer {
            control: chip
            radius: parent.radius
            color: label.color
        }
        FocusRing {
            control: chip
            radius: parent.radius + 3
        }
    }
    contentItem: Item {
        implicitWidth: row.implicitWidth
        implicitHeight: row.implicitHeight

        Row {
            id: row

            anchors.centerIn: parent
            spacing: 6
            opacity: chip.enabled ? 1 : 0.5

            AppText {
                id: label

                text: chip.text
                color: chip.isSelected ? chip.selectedTextColor : chip.textColor
                font.pixelSize: 14
                font.weight: chip.weight
            }
            AppText {
                visible: text !== ""
                text: chip.note
                color: label.color
                opacity: chip.isSelected ? 0.85 : 0.7
            }
        }
    }
}

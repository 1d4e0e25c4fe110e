import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.Ui

/// One version of a title among several, to choose from.
PressableCard {
    id: tile

    required property var entry
    property bool isSelected: false
    property bool isRecommended: false

    radius: 18
    accessibleName: entry.versionLabel + " " + entry.name
    Accessible.role: Accessible.RadioButton
    Accessible.checkable: true
    Accessible.checked: isSelected

    RowLayout {
        spacing: 12

        Icon {
            name: tile.isSelected ? "radio_button_checked" : "radio_button_unchecked"
            color: tile.isSelected ? Theme.primary : Theme.outline
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            RowLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    Layout.maximumWidth: implicitWidth + 1
                    text: tile.entry.versionLabel
                    font.pixelSize: 15
                    font.weight: Font.Bold
                }
                PillBadge {
                    visible: tile.isRecommended
                    text: "一起看推荐"
                }
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: tile.entry.versionMeta
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
            AppText {
                Layout.fillWidth: true
                text: tile.entry.name
                color: Theme.onSurfaceVariant
                font.pixelSize: 11
            }
        }
        AppText {
            text: tile.entry.size
            font.pixelSize: 14
            font.weight: Font.Bold
        }
    }
    data: Rectangle {
        anchors.fill: parent
        radius: 18
        color: "transparent"
        border {
            width: tile.isSelected ? 2 : 1
            color: tile.isSelected ? Theme.primary : Theme.outlineVariant
        }
    }
}

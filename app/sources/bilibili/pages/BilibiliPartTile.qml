import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One part of a video or episode of a series.
PressableCard {
    id: tile

    required property var modelData
    required property int index
    required property bool isSelected

    readonly property string name: modelData.name || "P" + (index + 1)

    radius: Theme.radiusMedium
    padding: 12
    color: isSelected ? Theme.secondaryContainer : Tones.card
    foreground: isSelected ? Theme.onSecondaryContainer : Theme.onSurface
    accessibleName: name
    Accessible.checkable: true
    Accessible.checked: isSelected

    ColumnLayout {
        spacing: 4

        AppText {
            Layout.fillWidth: true
            text: tile.name
            color: tile.foreground
            elide: Text.ElideRight
            maximumLineCount: 1
        }
        RowLayout {
            spacing: 4

            Icon {
                visible: tile.isSelected
                name: "play_arrow"
                size: 16
                color: tile.foreground
            }
            AppText {
                Layout.fillWidth: true
                text: tile.modelData.duration
                font: Theme.bodySmall
                color: tile.isSelected ? tile.foreground : Theme.onSurfaceVariant
            }
            AppText {
                visible: tile.modelData.isLocked
                text: "会员"
                font: Theme.labelSmall
                color: Theme.tertiary
            }
        }
    }
}

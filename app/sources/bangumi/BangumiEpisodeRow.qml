import QtQuick
import Kivora.Ui

/// One episode and the day on which it airs.
Rectangle {
    id: episode

    required property var modelData
    readonly property color contentColor: modelData.isTonight ? Theme.onPrimary : Theme.onSurface

    implicitWidth: Math.max(76, label.implicitWidth + 24)
    implicitHeight: 58
    radius: 10
    color: modelData.isTonight ? Theme.primary : Theme.surfaceContainer
    border.width: modelData.isTonight ? 0 : 1
    border.color: Theme.outlineVariant
    Accessible.role: Accessible.ListItem
    Accessible.name: label.text + " " + modelData.date

    Column {
        anchors.centerIn: parent
        spacing: 2

        AppText {
            id: label
            text: episode.modelData.label
            color: episode.contentColor
            font.pixelSize: 14
            font.weight: Font.Bold
            Accessible.ignored: true
        }
        AppText {
            visible: text !== ""
            text: episode.modelData.date
            color: episode.modelData.isTonight ? episode.contentColor : Theme.onSurfaceVariant
            font: Theme.labelSmall
            Accessible.ignored: true
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A way into a folder, at the side of the drive.
TileInk {
    id: item

    required property string iconName
    property string count
    property bool isSelected: false
    readonly property color tone: isSelected ? Theme.primary : Theme.onSurface

    implicitHeight: 40
    leftPadding: 12
    rightPadding: 12
    radius: 12
    Accessible.selectable: true
    Accessible.selected: isSelected

    data: Rectangle {
        anchors.fill: parent
        z: -1
        visible: item.isSelected
        radius: 12
        color: Qt.alpha(Theme.primary, 0.12)
    }
    contentItem: RowLayout {
        spacing: 10

        Icon {
            name: item.iconName
            size: 19
            color: item.tone
        }
        AppText {
            Layout.fillWidth: true
            text: item.text
            color: item.tone
            font.pixelSize: 14
            font.weight: item.isSelected ? Font.ExtraBold : Font.Medium
        }
        AppText {
            visible: text !== ""
            text: item.count
            color: item.isSelected ? Theme.primary : Theme.onSurfaceVariant
            font.pixelSize: 12
        }
    }
}

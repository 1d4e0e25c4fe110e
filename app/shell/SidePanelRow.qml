import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// One way in the side panel.
T.AbstractButton {
    id: row

    property string iconName
    property bool isSelected: false
    readonly property color contentColor: isSelected ? Theme.textColor : Theme.onSurfaceVariant

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: Math.max(44, implicitContentHeight + topPadding + bottomPadding)
    horizontalPadding: 12
    verticalPadding: 8
    hoverEnabled: true
    Accessible.role: Accessible.Button
    Accessible.name: text
    Accessible.selected: isSelected

    EnterPresses {}

    background: Rectangle {
        radius: Theme.radiusMedium
        color: Qt.alpha(Theme.textColor, !row.isSelected ? 0 : Theme.isDark ? 0.12 : 0.07)
        Behavior on color { ColorAnimation { duration: Motion.duration(180); easing.type: Easing.OutCubic } }

        StateLayer {
            control: row
            radius: parent.radius
            color: Theme.textColor
        }
        FocusRing {
            control: row
            radius: parent.radius + 3
        }
    }
    contentItem: RowLayout {
        spacing: 12

        Icon {
            name: row.iconName
            isOutlined: !row.isSelected
            size: 22
            color: row.contentColor
        }
        AppText {
            Layout.fillWidth: true
            text: row.text
            font.pixelSize: Theme.bodyMedium.pixelSize
            font.weight: row.isSelected ? Font.Bold : Font.Medium
            color: row.contentColor
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
    }
}

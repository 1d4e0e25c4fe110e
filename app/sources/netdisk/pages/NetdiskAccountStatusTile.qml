import QtQuick
import Kivora.Ui

/// Whether the person has told how to sign in to a drive.
TileInk {
    id: tile

    required property string label
    required property bool isConfigured
    readonly property string status: isConfigured ? "已登录" : "未登录"
    readonly property color contentColor: isConfigured ? Theme.onPrimaryContainer : Theme.onSurfaceVariant

    text: `${label}，${status}`
    horizontalPadding: 14
    verticalPadding: 8
    radius: height / 2

    background: Rectangle {
        radius: height / 2
        color: tile.isConfigured ? Theme.primaryContainer : Theme.surfaceContainerHigh

        Behavior on color { ColorAnimation { duration: Motion.duration(200) } }
        StateLayer {
            control: tile
            radius: parent.radius
            color: tile.contentColor
        }
        FocusRing {
            control: tile
            radius: parent.radius + 3
        }
    }
    contentItem: Row {
        spacing: 8

        Rectangle {
            anchors.verticalCenter: parent.verticalCenter
            width: 7
            height: 7
            radius: 3.5
            color: tile.isConfigured ? Theme.primary : Theme.outline
        }
        AppText {
            text: tile.label
            font.pixelSize: Theme.bodyMedium.pixelSize
            font.weight: Font.DemiBold
            color: tile.contentColor
        }
        AppText {
            text: tile.status
            color: tile.contentColor
            opacity: 0.75
        }
    }
}

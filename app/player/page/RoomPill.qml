import QtQuick
import Kivora.Player
import Kivora.Ui

/// How many watch, and the way back to where the room is.
Rectangle {
    id: root

    required property VanteloVideoPlayerState player
    readonly property bool hasCount: player.isFullscreen && player.viewerCount >= 0

    visible: hasCount || player.showSyncButton
    width: visible ? row.implicitWidth : 0
    height: 32
    radius: 16
    color: PlayerColours.shade(0.42)

    Row {
        id: row
        height: parent.height

        Row {
            height: parent.height
            visible: root.hasCount
            leftPadding: 12
            rightPadding: 12
            spacing: 6
            Rectangle {
                anchors.verticalCenter: parent.verticalCenter
                width: 6
                height: 6
                radius: 3
                color: PlayerColours.accent
            }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                text: root.player.viewerCount + AppStrings.text(" 人在看", " watching")
                color: PlayerColours.content
                font.pixelSize: 12
            }
        }
        Rectangle {
            anchors.verticalCenter: parent.verticalCenter
            visible: root.hasCount && root.player.showSyncButton
            width: 1
            height: 14
            color: Qt.alpha(PlayerColours.content, 0.22)
        }
        PlayerButton {
            id: button
            width: 64
            height: parent.height
            visible: root.player.showSyncButton
            radius: root.radius
            text: AppStrings.text("同步进度", "Go where the room is")
            onClicked: root.player.sync()

            contentItem: Item {
                Row {
                    anchors.centerIn: parent
                    spacing: 4
                    Icon {
                        anchors.verticalCenter: parent.verticalCenter
                        name: "sync"
                        size: 15
                        color: PlayerColours.content
                    }
                    AppText {
                        anchors.verticalCenter: parent.verticalCenter
                        text: AppStrings.text("同步", "Sync")
                        color: PlayerColours.content
                        font.pixelSize: 12
                    }
                }
            }
            AppToolTip {
                text: button.text
                visible: button.hovered
            }
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A room with the number of people in it.
PressableCard {
    id: tile

    /// A RoomCard.
    required property var card
    readonly property string ownerName: card.ownerName || "未知用户"
    readonly property string source: ({ quark: "夸克网盘", pan123: "123网盘", uc: "UC网盘" })[card.tag] ?? card.tag

    text: card.name || "未知房间"
    accessibleName: `${text}，${card.onlineCount} 人在线`
    radius: 20
    padding: 12

    RowLayout {
        spacing: 12

        RemoteImage {
            readonly property Component letter: Rectangle {
                radius: 12
                color: Theme.primaryContainer

                AppText {
                    anchors.centerIn: parent
                    text: Initial.of(tile.ownerName)
                    color: Theme.onPrimaryContainer
                    font: Theme.titleMedium
                }
            }

            Layout.preferredWidth: 48
            Layout.preferredHeight: 48
            radius: 12
            source: tile.card.cover || tile.card.ownerPicture
            placeholder: letter
            errorView: letter
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            RowLayout {
                spacing: 4

                Icon {
                    visible: !tile.card.isPublic
                    name: "lock"
                    size: 14
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    Layout.fillWidth: true
                    text: tile.text
                    font: Theme.titleSmall
                    Accessible.ignored: true
                }
            }
            AppText {
                Layout.fillWidth: true
                text: [tile.ownerName, tile.card.code, tile.source].filter(part => part !== "").join(" · ")
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                Accessible.ignored: true
            }
        }
        ColumnLayout {
            spacing: 0

            AppText {
                Layout.alignment: Qt.AlignRight
                text: tile.card.onlineCount
                color: tile.card.onlineCount > 0 ? Theme.primary : Theme.onSurfaceVariant
                font.pixelSize: 20
                font.weight: Font.Bold
                Accessible.ignored: true
            }
            AppText {
                Layout.alignment: Qt.AlignRight
                text: "在线"
                color: Theme.onSurfaceVariant
                font: Theme.labelSmall
                Accessible.ignored: true
            }
        }
    }
}

import QtQuick
import Kivora.AdminRooms
import Kivora.Ui

/// One line of a room's chat: who said what, and when.
Item {
    id: row

    required property adminRoomMessage message

    implicitHeight: Math.max(56, texts.height + 16)

    Rectangle {
        x: 16
        y: 8
        width: 40
        height: 40
        radius: 20
        color: row.message.isSystem ? Theme.surfaceContainerHighest : Theme.primaryContainer

        Icon {
            anchors.centerIn: parent
            visible: row.message.isSystem
            name: "info"
            size: 20
            color: Theme.onSurfaceVariant
        }
        AppText {
            anchors.centerIn: parent
            visible: !row.message.isSystem
            text: Initial.of(row.message.username)
            color: Theme.onPrimaryContainer
            font: Theme.titleMedium
            Accessible.ignored: true
        }
    }
    Column {
        id: texts

        anchors { left: parent.left; leftMargin: 68; right: time.left; rightMargin: 12 }
        y: 8
        spacing: 2

        AppText {
            width: parent.width
            text: row.message.username
            color: row.message.isSystem ? Theme.onSurfaceVariant : Theme.onSurface
            font.pixelSize: 14
            font.weight: Font.DemiBold
        }
        AppText {
            width: parent.width
            text: row.message.content
            wrapMode: Text.Wrap
            color: Theme.onSurfaceVariant
            font.pixelSize: 13
        }
    }
    AppText {
        id: time

        anchors { right: parent.right; rightMargin: 16 }
        y: 10
        text: row.message.time
        color: Theme.onSurfaceVariant
        font.pixelSize: 12
    }
}

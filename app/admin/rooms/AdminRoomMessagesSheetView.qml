import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.AdminRooms
import Kivora.Ui

/// What was said in a room.
SheetFrame {
    id: sheet

    required property AdminRoomsPage page

    head: [
        SheetHead {
            id: header

            title: "房间消息记录"
            subtitle: `${list.count} 条`
        },
        RowLayout {
            id: choice

            x: 16
            width: sheet.width - 32

            AppText {
                Layout.fillWidth: true
                text: "包含系统消息"
                color: Theme.onSurfaceVariant
                font.pixelSize: 13
                Accessible.ignored: true
            }
            AppSwitch {
                Accessible.name: "包含系统消息"
                checked: sheet.page.includeSystemMessages
                onToggled: sheet.page.includeSystemMessages = checked
            }
        }
    ]

    EmptyStateView {
        width: parent.width
        visible: list.count === 0
        isCompact: true
        iconName: "chat"
        title: "暂无消息"
    }
    ListView {
        id: list

        width: parent.width
        height: Math.min(contentHeight + bottomMargin, sheet.availableHeight - header.height - choice.height)
        visible: count > 0
        clip: true
        reuseItems: true
        boundsBehavior: Flickable.StopAtBounds
        bottomMargin: 12
        T.ScrollBar.vertical: AppScrollBar {}
        model: sheet.page.messages
        delegate: AdminRoomMessageRow {
            required property var item

            // Screen readers would find a row that is only kept to be used again.
            ListView.onPooled: visible = false
            ListView.onReused: visible = true
            width: list.width
            message: item
        }
    }
}

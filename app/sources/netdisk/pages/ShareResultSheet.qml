import QtQuick
import Kivora.Ui

/// What can be done with a found share. Closes with true to play it.
SheetFrame {
    id: sheet

    /// A PanSearchItem.
    required property var item

    Accessible.name: sheet.item.title || "未命名资源"

    head: SheetHead {
        title: sheet.item.title || "未命名资源"
        subtitle: sheet.item.longMetaLine
    }
    ActionTile {
        width: parent.width
        focus: true
        iconName: "play_arrow"
        title: "解析播放"
        onClicked: sheet.route.close(true)
    }
    ActionTile {
        width: parent.width
        iconName: "open_in_new"
        title: "用浏览器打开"
        onClicked: {
            sheet.route.close()
            LinkActions.openLinkWithFeedback(sheet.item.url)
        }
    }
    ActionTile {
        width: parent.width
        iconName: "content_copy"
        title: "复制链接"
        onClicked: {
            sheet.route.close()
            LinkActions.copyLinkToClipboard(sheet.item.url)
        }
    }
    Item { width: 1; height: 16 }
}

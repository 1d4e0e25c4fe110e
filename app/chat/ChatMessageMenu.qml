import QtQuick
import Kivora.Chat
import Kivora.Stickers
import Kivora.Ui

/// What can be done with a message and its sender, for those who choose it by keyboard.
AppMenu {
    id: menu

    property chatMessage message
    property bool isOwn: false

    signal mentioned(string name)
    signal roomWanted(string code)

    component Entry: MenuOptionItem {
        height: visible ? implicitHeight : 0
    }

    Entry {
        visible: menu.message.isRoomCard && menu.message.roomCard.isValid
        iconName: "meeting_room"
        text: "加入房间"
        onTriggered: menu.roomWanted(menu.message.roomCard.code)
    }
    Entry {
        visible: menu.message.hasBubble
        iconName: "content_copy"
        text: "复制"
        onTriggered: ChatActions.copyChatText(menu.message.text)
    }
    Entry {
        visible: menu.message.isGif && menu.message.sticker !== "" && !menu.isOwn
        iconName: "add_reaction"
        text: "添加到我的表情"
        onTriggered: MyStickersStore.addStickerUrlToMine(menu.message.sticker, menu.message.stickerName)
    }
    Entry {
        visible: !menu.isOwn
        iconName: "alternate_email"
        text: "提及 " + menu.message.username
        onTriggered: menu.mentioned(menu.message.username)
    }
    Entry {
        visible: !menu.isOwn && ChatActions.hasProfile(menu.message.userId)
        iconName: "person"
        text: "查看资料"
        onTriggered: ChatActions.openProfile(menu.message.userId, menu.message.username)
    }
}

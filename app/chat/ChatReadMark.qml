import QtQuick
import Kivora.Chat
import Kivora.Ui

/// When one's own message went out, and whether the other one has seen it.
Row {
    id: mark

    required property chatMessage message
    required property ChatColours colours

    height: 18
    spacing: 4

    AppText {
        anchors.bottom: parent.bottom
        visible: text !== ""
        text: mark.message.clock
        font.pixelSize: 11
        color: mark.colours.quietText
    }
    Icon {
        anchors { bottom: parent.bottom; bottomMargin: 1 }
        visible: mark.message.isRead
        name: "done_all"
        size: 13
        color: mark.colours.accent
    }
    AppText {
        anchors.bottom: parent.bottom
        text: mark.message.isRead ? "已读" : "已送达"
        font.pixelSize: 11
        color: mark.message.isRead ? mark.colours.accent : mark.colours.quietText
    }
}

import QtQuick
import Kivora.Chat
import Kivora.Ui

/// The chat of a room below its video: what was said, the reactions and the input.
FocusScope {
    id: area

    required property RoomChat chat

    function scrollChatListToEnd(): void {
        timeline.glideToNewest()
    }

    function takeFocus(): void {
        input.takeFocus()
    }

    ChatColours { id: colours }

    Connections {
        target: area.chat

        function onSent(): void {
            area.scrollChatListToEnd()
        }
    }

    ChatTimelineList {
        id: timeline

        anchors { top: parent.top; bottom: unsent.top }
        width: parent.width
        timeline: area.chat.timeline
        colours: colours
        onMentioned: name => {
            area.chat.draft.mention(name)
            input.takeFocus()
        }
        onPressed: input.dropFocus()
    }
    UnsentMessages {
        id: unsent

        anchors.bottom: reactionBar.top
        x: 12
        width: parent.width - 24
        texts: area.chat.unsent
        colours: colours
    }
    ReactionBar {
        id: reactionBar

        anchors { bottom: input.top; bottomMargin: 8 }
        x: 12
        width: parent.width - 24
        reactions: area.chat.reactions
        colours: colours
    }
    RoomChatInput {
        id: input

        anchors { bottom: parent.bottom; bottomMargin: 12 }
        x: 12
        width: parent.width - 24
        draft: area.chat.draft
        colours: colours
        onStickersWanted: area.chat.openStickerSheet()
        onEntered: area.scrollChatListToEnd()

        ReactionToggleButton {
            objectName: "room-reaction-toggle"
            visible: ReactionSettings.emojis.length > 0
            colours: colours
        }
    }
    Item {
        anchors { top: reactionBar.top; bottom: parent.bottom }
        width: parent.width

        ToastFloor {}
    }
}

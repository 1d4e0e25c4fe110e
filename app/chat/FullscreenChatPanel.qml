import QtQuick
import Kivora.Chat
import Kivora.Ui

/// The chat of a room beside its video when that fills the window. It is dark whatever the theme.
FocusScope {
    id: panel

    required property RoomChat chat
    /// When it opens it shows the newest message and takes the focus.
    property bool isOpen: false
    /// The next time it leaves the focus where it is.
    property bool isQuiet: false

    signal collapsed

    function scrollChatToBottom(isForced: bool): void {
        if (isForced || timeline.distance <= timeline.followRange)
            timeline.glideToNewest()
    }

    function takeFocus(): void {
        input.takeFocus()
    }

    clip: true
    onIsOpenChanged: {
        settle.running = isOpen
        if (!isOpen)
            input.dropFocus()
    }

    ChatColours {
        id: colours

        isAlwaysDark: true
    }
    // Once it has slid in.
    Timer {
        id: settle

        interval: 350
        onTriggered: {
            panel.scrollChatToBottom(true)
            if (!panel.isQuiet)
                panel.takeFocus()
            panel.isQuiet = false
        }
    }
    Connections {
        target: panel.chat

        function onSent(isText: bool): void {
            panel.scrollChatToBottom(isText)
        }
    }

    Rectangle {
        anchors.fill: parent
        color: Qt.alpha(colours.background, 0.92)

        Rectangle {
            width: 1
            height: parent.height
            color: Qt.alpha(colours.text, 0.12)
        }
    }
    Item {
        id: head

        width: parent.width
        height: 52

        AppText {
            id: title

            x: 16
            anchors.verticalCenter: parent.verticalCenter
            text: "聊天"
            font.pixelSize: 16
            font.weight: Font.DemiBold
            color: colours.text
            Accessible.role: Accessible.Heading
        }
        AppText {
            anchors { left: title.right; leftMargin: 10; right: collapse.left; baseline: title.baseline }
            text: panel.chat.memberCount + " 人在线"
            font: Theme.bodySmall
            color: colours.quietText
        }
        IconButton {
            id: collapse

            objectName: "fullscreen-chat-close"
            anchors { right: parent.right; rightMargin: 6; verticalCenter: parent.verticalCenter }
            iconName: "chevron_right"
            text: "收起聊天"
            contentColor: colours.text
            onClicked: panel.collapsed()
        }
    }
    ChatTimelineList {
        id: timeline

        anchors { top: head.bottom; bottom: unsent.top; bottomMargin: 4 }
        width: parent.width
        timeline: panel.chat.timeline
        colours: colours
        onMentioned: name => {
            panel.chat.draft.mention(name)
            input.takeFocus()
        }
        onPressed: input.dropFocus()
    }
    UnsentMessages {
        id: unsent

        anchors.bottom: reactionBar.top
        x: 12
        width: parent.width - 24
        texts: panel.chat.unsent
        colours: colours
    }
    ReactionBar {
        id: reactionBar

        objectName: "fullscreen-reaction-strip"
        anchors { bottom: input.top; bottomMargin: 8 }
        x: 12
        width: parent.width - 24
        duration: 180
        reactions: panel.chat.reactions
        colours: colours
    }
    CompactChatInput {
        id: input

        anchors { bottom: parent.bottom; bottomMargin: 12 }
        x: 12
        width: parent.width - 24
        draft: panel.chat.draft
        colours: colours
        onStickersWanted: panel.chat.openStickerSheet()

        ReactionToggleButton {
            objectName: "fullscreen-reaction-toggle"
            size: 36
            iconSize: 18
            visible: ReactionSettings.emojis.length > 0
            colours: colours
        }
    }
    // Fingers push it aside.
    DragHandler {
        target: null
        acceptedDevices: PointerDevice.TouchScreen
        yAxis.enabled: false
        onActiveChanged: {
            if (!active && centroid.velocity.x > 250)
                panel.collapsed()
        }
    }
}

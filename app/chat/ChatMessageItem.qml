import QtQuick
import Kivora.Chat
import Kivora.Stickers
import Kivora.Ui

/// One message of a chat: a bubble with text, a sticker, or a quiet line for what a system says. One's own lie
/// on the right. A long press or right click copies a text and keeps the sticker of somebody else.
Item {
    id: entry

    required property chatMessage message
    required property bool isOwn
    required property string avatarUrl
    required property ChatColours colours
    required property ChatLook look
    /// Of those that one person wrote in a row.
    property bool firstOfRun: true
    property bool lastOfRun: true

    readonly property real avatarSpace: isOwn ? 0 : 34
    readonly property real widest: Math.floor((width - avatarSpace) * look.widestPart)

    /// The sender's picture was pressed long.
    signal mentioned(string name)
    signal roomWanted(string code)

    // A loader keeps the height of what it has let go.
    implicitHeight: (message.isSystemLine ? systemLine.height + 8
                                          : body.y + body.height + (readMark.active ? readMark.height : 0))
                    + (lastOfRun ? 12 : 2)

    AppText {
        id: name

        x: entry.avatarSpace + 4
        width: entry.width - x
        height: visible ? 20 : 0
        visible: entry.look.hasNames && !entry.isOwn && entry.firstOfRun && !entry.message.isSystemLine
        text: entry.message.username
        font: Theme.bodySmall
        color: entry.colours.quietText
    }

    Loader {
        active: !entry.isOwn && entry.firstOfRun && !entry.message.isSystemLine
        y: body.y + body.height - 26
        sourceComponent: Avatar {
            id: avatar

            readonly property bool hasProfile: ChatActions.hasProfile(entry.message.userId)

            name: entry.message.username
            source: entry.avatarUrl
            size: 26
            activeFocusOnTab: false

            TapHandler {
                enabled: avatar.hasProfile
                onTapped: ChatActions.openProfile(entry.message.userId, entry.message.username)
            }
            HoverHandler { cursorShape: avatar.hasProfile ? Qt.PointingHandCursor : Qt.ArrowCursor }
            LongPress { onRequested: entry.mentioned(entry.message.username) }
        }
    }

    Loader {
        id: body

        x: entry.isOwn ? entry.width - width : entry.avatarSpace
        y: name.height
        active: !entry.message.isSystemLine
        sourceComponent: entry.message.isRoomCard ? roomCard
                       : entry.message.isAnimation ? animation : entry.message.isGif ? gif : bubble
    }
    Loader {
        id: readMark

        anchors { right: parent.right; rightMargin: 4; top: body.bottom }
        active: entry.look.hasReadMarks && entry.isOwn && entry.lastOfRun
        sourceComponent: ChatReadMark {
            message: entry.message
            colours: entry.colours
        }
    }

    Loader {
        id: systemLine

        anchors.horizontalCenter: parent.horizontalCenter
        y: 4
        active: entry.message.isSystemLine
        sourceComponent: Rectangle {
            width: Math.min(entry.width, line.implicitWidth + 24)
            height: line.height + 10
            radius: Math.min(height / 2, Theme.radiusMedium)
            color: entry.colours.tint

            AppText {
                id: line

                anchors.centerIn: parent
                width: Math.min(implicitWidth, entry.width - 24)
                text: entry.message.username + " " + entry.message.text
                font: Theme.bodySmall
                color: entry.colours.quietText
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            LongPress { onRequested: ChatActions.copyChatText(entry.message.text) }
        }
    }

    Component {
        id: bubble

        RoundedBox {
            id: frame

            // A sticker that cannot be shown leaves its words, without a bubble.
            readonly property bool hasFrame: entry.message.hasBubble

            // With markup the content counts as wide as its room.
            width: (words.textFormat === Text.RichText ? Math.min(words.implicitWidth, words.width) : words.contentWidth) + 24
            height: words.height + 16
            radius: 18
            bottomLeftRadius: !entry.isOwn && entry.firstOfRun ? 6 : 18
            bottomRightRadius: entry.isOwn && entry.firstOfRun ? 6 : 18
            color: !hasFrame ? "transparent" : entry.isOwn ? entry.colours.accent : entry.colours.bubble

            WrittenText {
                id: words

                // The text is as wide as it may be; the bubble takes what its lines need, wherever they stand.
                x: 12 - (effectiveHorizontalAlignment === Text.AlignRight ? width - contentWidth : 0)
                y: 8
                width: entry.widest - 24
                written: entry.message.text
                color: frame.hasFrame && entry.isOwn ? entry.colours.onAccent : entry.colours.text
                wrapMode: Text.Wrap
                lineHeight: 1.15
                elide: Text.ElideNone
            }
            LongPress {
                enabled: frame.hasFrame
                onRequested: ChatActions.copyChatText(entry.message.text)
            }
        }
    }
    Component {
        id: roomCard

        RoomCardBubble {
            width: Math.min(300, entry.widest)
            room: entry.message.roomCard
            isOwn: entry.isOwn
            colours: entry.colours
            onJoinWanted: entry.roomWanted(room.code)
        }
    }
    Component {
        id: animation

        AnimationPlayer {
            width: entry.look.animationSize
            height: entry.look.animationSize
            source: entry.message.sticker
            still: Motion.isReduced
            Accessible.role: Accessible.Animation
            Accessible.name: entry.message.text
        }
    }
    Component {
        id: gif

        ChatGif {
            source: entry.message.sticker
            size: entry.look.gifSize
            colours: entry.colours

            LongPress {
                enabled: !entry.isOwn
                onRequested: MyStickersStore.addStickerUrlToMine(entry.message.sticker, entry.message.stickerName)
            }
        }
    }
}

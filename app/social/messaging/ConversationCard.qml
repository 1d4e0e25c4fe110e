import QtQuick
import Kivora.Messaging
import Kivora.Ui

/// Somebody to talk to, what was said last, and how much of it is new.
PressableCard {
    id: card

    required property conversation chat
    readonly property bool hasUnread: chat.unread > 0

    leftPadding: 12
    rightPadding: 14
    verticalPadding: 10
    hasLongPress: true
    color: hasUnread ? Theme.secondaryContainer : Tones.card
    accessibleName: "与 " + chat.name + " 的会话" + (hasUnread ? "，" + chat.unread + " 条未读" : "")

    Item {
        implicitHeight: 56

        Avatar {
            id: avatar

            name: card.chat.name
            source: card.chat.avatarUrl
            size: 56
            color: card.chat.avatarColor
        }
        AppText {
            id: name

            anchors { left: avatar.right; leftMargin: 12; right: time.left; rightMargin: 8 }
            y: 6
            text: card.chat.name
            font.pixelSize: 15
            font.weight: card.hasUnread ? Font.Bold : Font.DemiBold
        }
        AppText {
            id: time

            anchors { right: parent.right; baseline: name.baseline }
            text: card.chat.timeText
            font.pixelSize: 12
            font.weight: card.hasUnread ? Font.DemiBold : Font.Normal
            color: card.hasUnread ? Theme.primary : Theme.onSurfaceVariant
        }
        AppText {
            anchors { left: name.left; right: badge.left; rightMargin: 8 }
            y: 31
            text: card.chat.preview || "点击开始聊天"
            font.pixelSize: 14
            color: Theme.onSurfaceVariant
            opacity: card.chat.preview ? 1 : 0.6
        }
        Rectangle {
            id: badge

            anchors.right: parent.right
            y: 31
            width: card.hasUnread ? Math.max(20, count.implicitWidth + 14) : 0
            height: 18
            radius: 9
            visible: card.hasUnread
            color: Theme.primary

            AppText {
                id: count

                anchors.centerIn: parent
                text: card.chat.unread > 99 ? "99+" : card.chat.unread
                font.pixelSize: 11
                font.weight: Font.Bold
                color: Theme.onPrimary
            }
        }
    }
}

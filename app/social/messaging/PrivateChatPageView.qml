import QtQuick
import Kivora.Chat
import Kivora.Messaging
import Kivora.Ui

/// Two people write to each other.
AppPage {
    id: view

    required property real chatId
    required property real otherUserId
    required property string otherUsername
    property string otherAvatarUrl

    readonly property PrivateChat chat: page.chat
    readonly property bool isAway: chat !== null && !chat.isConnected && !chat.isConnecting

    title: otherUsername
    scroller: (place.item as PrivateChatArea)?.messages ?? null
    // Its place is taken by a button that shows more of the other one.
    isTitleShown: false
    emblem: ChatPartnerButton {
        width: view.width - (view.isAway ? 200 : 156)
        name: view.otherUsername
        avatarUrl: view.otherAvatarUrl
        userId: view.otherUserId
        connectionLine: view.isAway ? "连接已断开，点右侧重连" : view.chat?.isConnecting ? "连接中…" : ""
        isLineUrgent: view.isAway
    }
    actions: [
        IconButton {
            visible: view.isAway
            iconName: "refresh"
            text: "重新连接"
            kind: IconButton.Tonal
            focusPolicy: Qt.TabFocus
            onClicked: view.chat.connectChat()
        },
        MenuButton {
            iconName: "more_horiz"
            text: "更多"
            focusPolicy: Qt.TabFocus
            popup: AppMenu {
                MenuOptionItem {
                    readonly property bool isOffered: ChatActions.hasProfile(view.otherUserId)

                    visible: isOffered
                    height: isOffered ? implicitHeight : 0
                    text: "查看资料"
                    iconName: "person"
                    onTriggered: ChatActions.openProfile(view.otherUserId, view.otherUsername)
                }
                MenuOptionItem {
                    text: "连接状态"
                    iconName: "wifi"
                    onTriggered: page.showConnectionStatus()
                }
                MenuOptionItem {
                    text: page.iBlockedThem ? "移出黑名单" : "拉黑用户"
                    iconName: page.iBlockedThem ? "person_add" : "block"
                    isDestructive: !page.iBlockedThem
                    onTriggered: {
                        if (page.iBlockedThem)
                            page.unblock()
                        else
                            page.block()
                    }
                }
            }
        }
    ]

    PrivateChatPage {
        id: page

        chatId: view.chatId
        otherUserId: view.otherUserId
        otherUsername: view.otherUsername
        otherAvatarUrl: view.otherAvatarUrl
        onFinished: view.route.close()
    }

    Loader {
        id: place

        anchors.fill: parent
        focus: true
        active: view.chat !== null
        sourceComponent: page.blockText === "" ? conversation : blocked
    }
    Component {
        id: conversation

        PrivateChatArea {
            chat: view.chat
            onStickersWanted: page.openStickerSheet()
            onMentioned: name => page.mentionSender(name)
            onRoomWanted: code => page.askToJoin(code)
        }
    }
    Component {
        id: blocked

        Item {
            EmptyStateView {
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width)
                height: Math.min(implicitHeight, parent.height)
                iconName: "block"
                title: page.blockText

                FilledButton {
                    visible: page.iBlockedThem
                    text: "移除黑名单"
                    onClicked: page.unblock()
                }
            }
        }
    }
}

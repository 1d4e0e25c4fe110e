import QtQuick
import Kivora.People
import Kivora.Ui

/// Who somebody is, in white, and what one can do with them.
Column {
    id: content

    required property UserProfilePage person
    readonly property userProfile profile: person.profile

    component Pill: Rectangle {
        id: pill

        required property string text
        property bool isBold: false
        property int textSize: 11

        implicitWidth: Math.min(label.implicitWidth + 18, content.width)
        implicitHeight: label.implicitHeight + 8
        radius: height / 2
        color: Qt.alpha("white", 0.16)
        border.color: Qt.alpha("white", 0.22)

        AppText {
            id: label

            anchors.centerIn: parent
            width: Math.min(implicitWidth, pill.width - 18)
            text: pill.text
            color: "white"
            font.pixelSize: pill.textSize
            font.weight: pill.isBold ? Font.Bold : Font.Normal
        }
    }

    Item {
        width: parent.width
        height: Math.max(avatar.height, names.height, actions.height)

        Avatar {
            id: avatar

            anchors.verticalCenter: parent.verticalCenter
            size: 80
            ringWidth: 2
            ringColor: Qt.alpha("white", 0.94)
            name: content.profile.username
            source: content.profile.avatarUrl
            color: content.person.avatarColor
            textColor: "white"

            SoftShadow { radius: 40; blur: 18; drop: 8; strength: 0.2 }
        }
        Column {
            id: names

            anchors {
                left: avatar.right; leftMargin: 14
                right: actions.left; rightMargin: actions.width > 0 ? 12 : 0
                verticalCenter: parent.verticalCenter
            }
            spacing: 6

            AppText {
                width: parent.width
                text: content.person.displayName
                color: "white"
                wrapMode: Text.Wrap
                maximumLineCount: 2
                font.pixelSize: 24
                font.weight: Font.ExtraBold
                Accessible.role: Accessible.Heading
            }
            Flow {
                width: parent.width
                spacing: 6

                Pill {
                    visible: text !== ""
                    text: content.profile.title
                    textSize: 10
                    isBold: true
                }
                Pill {
                    text: content.person.isDeveloper ? "开发者" : "普通用户"
                    textSize: 10
                    isBold: true
                }
            }
        }
        Column {
            id: actions

            // The first button stays where it is when the second comes.
            anchors { right: parent.right; top: parent.top }
            width: content.person.canFollow ? 92 : 0
            visible: content.person.canFollow
            spacing: 6

            ProfileActionButton {
                width: parent.width
                iconName: content.profile.isFollowing ? "person_remove" : "person_add"
                text: content.profile.isFollowing ? "取消关注" : "关注"
                containerColor: content.profile.isFollowing ? Qt.alpha("#606060", 0.75) : Theme.primary
                contentColor: content.profile.isFollowing ? "white" : Theme.onPrimary
                isBusy: content.person.isFollowBusy
                onClicked: content.person.follow()
            }
            ProfileActionButton {
                width: parent.width
                visible: content.person.canChat
                iconName: "chat_bubble"
                text: "私聊TA"
                containerColor: Qt.alpha("#2E7D32", 0.9)
                isBusy: content.person.isChatBusy
                onClicked: content.person.chat()
            }
        }
    }
    Item { width: 1; height: 18 }
    Rectangle {
        width: parent.width
        height: Math.max(54, signature.height + 20)
        radius: 8
        color: Qt.alpha("white", 0.1)

        WrittenText {
            id: signature

            readonly property bool isMissing: content.profile.signature === ""

            anchors.verticalCenter: parent.verticalCenter
            x: 14
            width: parent.width - 28
            written: isMissing ? "这个人还没有留下签名" : content.profile.signature
            wrapMode: Text.Wrap
            maximumLineCount: 4
            color: Qt.alpha("white", isMissing ? 0.7 : 0.9)
            font.pixelSize: 14
            font.italic: isMissing
            lineHeight: 1.3
        }
    }
    Flow {
        width: parent.width
        topPadding: 10
        visible: content.profile.tags.length > 0
        spacing: 6

        Repeater {
            model: content.profile.tags

            Pill {
                required property string modelData

                text: modelData
            }
        }
    }
    Flow {
        width: parent.width
        topPadding: 12
        spacing: 8

        ProfileCount {
            count: content.profile.followingCount
            label: "关注"
            onClicked: content.person.openFollowing()
        }
        ProfileCount {
            count: content.profile.followersCount
            label: "粉丝"
            onClicked: content.person.openFollowers()
        }
    }
    Row {
        topPadding: 8
        visible: content.profile.lastActiveTime !== ""
        spacing: 4

        Icon {
            anchors.verticalCenter: lastActive.verticalCenter
            name: "bolt"
            size: 12
            color: Qt.alpha("white", 0.8)
        }
        AppText {
            id: lastActive

            text: content.person.lastActive
            color: Qt.alpha("white", 0.8)
            font.pixelSize: 11
        }
    }
}

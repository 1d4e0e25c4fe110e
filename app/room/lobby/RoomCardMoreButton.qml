import QtQuick
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// What else can be done with a room.
MenuButton {
    id: button

    /// A RoomCard.
    required property var card
    /// The classic home's speaks both languages, and its page does the leaving itself.
    property bool isClassic: false

    signal leaveWanted

    text: "更多操作"
    popup: AppMenu {
        MenuOptionItem {
            text: button.isClassic ? AppStrings.text("分享房间", "Share Room") : "分享房间"
            iconName: "share"
            onTriggered: RoomDoor.share(button.card.room)
        }
        MenuOptionItem {
            readonly property bool isOffered: Navigator.knows("ShareToFriendsSheet")
                                              && (button.isClassic || AppConfigProvider.revision >= 0 && AppConfigProvider.isFeatureEnabled("social"))

            text: "邀请好友"
            iconName: "person_add"
            visible: isOffered
            height: isOffered ? implicitHeight : 0
            onTriggered: RoomDoor.sendToFriends(button.card.room)
        }
        Divider {}
        MenuOptionItem {
            readonly property string remove: button.isClassic ? AppStrings.text("删除房间", "Delete Room") : "删除房间"
            readonly property string leave: button.isClassic ? AppStrings.text("退出房间", "Leave Room") : "退出房间"

            text: button.card.isOwn ? remove : leave
            iconName: button.card.isOwn ? "delete" : "logout"
            isDestructive: true
            onTriggered: button.isClassic ? button.leaveWanted() : RoomDoor.leaveOrDelete(button.card.room)
        }
    }
}

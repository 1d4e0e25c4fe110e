import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// What else one can do about somebody, or about one's own profile.
MenuButton {
    id: button

    required property UserProfilePage person

    component Entry: MenuOptionItem {
        property bool isOffered: true

        visible: isOffered
        height: isOffered ? implicitHeight : 0
    }

    text: "更多"
    contentColor: "white"
    popup: AppMenu {
        Entry {
            isOffered: button.person.isSelf
            text: "设置主页"
            iconName: "manage_accounts"
            onTriggered: button.person.edit()
        }
        Entry {
            isOffered: button.person.isSelf
            text: "管理黑名单"
            iconName: "block"
            onTriggered: Navigator.show("BlacklistPage")
        }
        Entry {
            isOffered: !button.person.isSelf
            text: "举报用户"
            iconName: "report"
            onTriggered: button.person.report()
        }
        Entry {
            isOffered: !button.person.isSelf && button.person.iBlockedThem
            text: "移除黑名单"
            iconName: "person_add"
            onTriggered: button.person.unblock()
        }
        Entry {
            isOffered: button.person.canBlock
            text: "拉黑用户"
            iconName: "block"
            isDestructive: true
            onTriggered: button.person.block()
        }
    }
}

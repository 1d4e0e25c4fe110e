import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Social
import Kivora.Ui

/// The ways on that have no place in the narrow home's bar below.
Item {
    id: bar

    property bool hasMessages: false

    height: 64

    IconButton {
        anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
        visible: bar.hasMessages
        iconName: "chat"
        text: "消息中心"
        contentColor: "white"
        onClicked: {
            HomeAppearance.markMessageCenterVisited()
            UnreadMessageCounter.showChats()
        }

        // Also a dot for who has never been there.
        Badge {
            anchors { horizontalCenter: parent.right; verticalCenter: parent.top }
            anchors { horizontalCenterOffset: -8; verticalCenterOffset: 9 }
            z: 1
            visible: UnreadMessageCounter.total > 0 || !HomeAppearance.hasClickedMessageCenter
            count: UnreadMessageCounter.total > 0 ? UnreadMessageCounter.total : -1
        }
    }
    Row {
        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        spacing: 4

        IconButton {
            visible: Navigator.knows("ThemeSettingsPage")
            iconName: "palette"
            text: "主题设置"
            contentColor: "white"
            onClicked: Navigator.show("ThemeSettingsPage")
        }
        IconButton {
            visible: Navigator.knows("SettingsPage")
            iconName: "settings"
            text: AppStrings.text("设置", "Settings")
            contentColor: "white"
            onClicked: Navigator.show("SettingsPage")
        }
    }
}

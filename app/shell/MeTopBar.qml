import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Social
import Kivora.Ui

/// The ways on that have no place in the narrow home's bar below.
Item {
    id: bar

    property bool hasMessages: false
    required property Flickable flickable

    /// Whoever comes by keyboard sees all of the page's top, and not the icon below the window's buttons.
    component Way: IconButton {
        contentColor: "white"
        onVisualFocusChanged: if (visualFocus) bar.flickable.contentY = 0
    }

    height: 64

    Way {
        anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
        visible: bar.hasMessages
        iconName: "chat"
        text: "消息中心"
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

        Way {
            visible: Navigator.knows("ThemeSettingsPage")
            iconName: "palette"
            text: "主题设置"
            onClicked: Navigator.show("ThemeSettingsPage")
        }
        Way {
            visible: Navigator.knows("SettingsPage")
            iconName: "settings"
            text: AppStrings.text("设置", "Settings")
            onClicked: Navigator.show("SettingsPage")
        }
    }
}

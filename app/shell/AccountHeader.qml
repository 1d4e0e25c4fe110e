import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui

/// Who is signed in, with the way to their own page, and to the settings.
Item {
    id: header

    readonly property bool isLinkable: Navigator.knows("UserProfilePage") && AuthSession.userId > 0
                                       && (AppConfigProvider.revision, AppConfigProvider.isFeatureEnabled("social"))

    implicitHeight: row.implicitHeight

    RowLayout {
        id: row

        anchors { left: parent.left; right: parent.right; leftMargin: 20; rightMargin: 12 }
        spacing: 0

        TileInk {
            Layout.fillWidth: true
            text: AuthSession.username
            isTappable: header.isLinkable
            radius: Theme.radiusLarge
            onClicked: Navigator.show("UserProfilePage", {userId: AuthSession.userId, username: AuthSession.username})

            RowLayout {
                spacing: 16

                Avatar {
                    name: AuthSession.username || "User"
                    source: AuthSession.avatarUrl
                    size: 60
                    Accessible.ignored: true
                }
                Column {
                    Layout.fillWidth: true
                    spacing: 2

                    AppText {
                        width: parent.width
                        text: AuthSession.username || AppStrings.text("未登录", "Not signed in")
                        font.pixelSize: 20
                        font.weight: Font.Bold
                    }
                    AppText {
                        width: parent.width
                        text: header.isLinkable ? AppStrings.text("个人主页 ›", "My page ›") : AuthSession.email
                        color: Theme.onSurfaceVariant
                    }
                }
            }
        }
        IconButton {
            visible: Navigator.knows("ThemeSettingsPage")
            iconName: "palette"
            isOutlined: true
            text: "主题设置"
            onClicked: Navigator.show("ThemeSettingsPage")
        }
        IconButton {
            visible: Navigator.knows("SettingsPage")
            iconName: "settings"
            isOutlined: true
            text: AppStrings.text("设置", "Settings")
            onClicked: Navigator.show("SettingsPage")
        }
    }
}

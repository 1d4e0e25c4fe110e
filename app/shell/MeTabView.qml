import QtQuick
import QtQuick.Templates as T
import Kivora.Announcements
import Kivora.Core
import Kivora.Settings
import Kivora.Shell
import Kivora.Ui

/// The signed-in person and everything that is theirs.
AppPage {
    id: view

    hasBar: false
    title: AppStrings.text("我的", "Me")

    MeTab { id: me }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: content.height
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, 840)
            topPadding: DesktopWindow.topInset + 16
            bottomPadding: 32

            AccountHeader { width: parent.width }
            LatestAnnouncement { width: parent.width }
            Row {
                id: shortcuts

                x: 20
                width: parent.width - 2 * x
                topPadding: 20
                visible: me.shortcuts.length > 0

                Repeater {
                    model: me.shortcuts

                    TileInk {
                        id: shortcut

                        required property var modelData

                        width: shortcuts.width / me.shortcuts.length
                        verticalPadding: 12
                        radius: Theme.radiusLarge
                        text: modelData.label
                        onClicked: Navigator.show(modelData.page, modelData.arguments)

                        Column {
                            spacing: 8

                            Icon {
                                anchors.horizontalCenter: parent.horizontalCenter
                                name: shortcut.modelData.iconName
                                isOutlined: true
                            }
                            AppText {
                                width: parent.width
                                text: shortcut.text
                                font: Theme.labelMedium
                                horizontalAlignment: Text.AlignHCenter
                            }
                        }
                    }
                }
            }
            Repeater {
                model: me.groups

                LabeledSegmentedGroup {
                    id: group

                    required property var modelData

                    width: content.width
                    title: modelData.title

                    Repeater {
                        model: group.modelData.rows

                        SegmentedListItem {
                            id: row

                            required property var modelData

                            NavMenuTile {
                                title: row.modelData.label
                                subtitle: view.valueOf(row.modelData.page)
                                iconName: row.modelData.iconName
                                page: row.modelData.page
                                arguments: row.modelData.arguments
                            }
                        }
                    }
                }
            }
            AnnouncementSection { width: parent.width }
            LabeledSegmentedGroup {
                width: parent.width
                title: AppStrings.text("更新", "Update")
                visible: me.updateText !== ""

                ChevronTile {
                    title: AppStrings.text("有新版本", "New version")
                    subtitle: me.updateText
                    iconName: "system_update"
                    onClicked: me.openUpdateDialog()
                }
            }
            Item { width: 1; height: 20 }
            TextButton {
                anchors.horizontalCenter: parent.horizontalCenter
                text: AppStrings.text("退出登录", "Logout")
                iconName: "logout"
                isDestructive: true
                onClicked: me.askToLogOut()
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        isRefreshing: me.isRefreshing
        onRefreshed: me.refresh()
    }

    /// What a row says about the present choice.
    function valueOf(page: string): string {
        switch (page) {
        case "ThemeSettingsPage":
            return ThemeProvider.themeMode === AppThemeMode.Auto ? AppStrings.text("自动切换", "Automatic")
                 : ThemeProvider.themeMode === AppThemeMode.Dark ? AppStrings.text("深色", "Dark")
                                                                 : AppStrings.text("浅色", "Light")
        case "LanguageSettingsPage":
            return LocaleNotifier.isChinese ? "简体中文" : "English"
        case "ChangeEmailPage":
            return AuthSession.email || AppStrings.text("未绑定邮箱", "No e-mail yet")
        default:
            return ""
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.MediaServerPages
import Kivora.Ui

/// Which media servers there are, and which of them is used.
AppPage {
    id: view

    title: AppStrings.text("账号管理", "Account Management")
    scroller: body
    actions: IconButton {
        iconName: "add"
        text: "添加账号"
        onPressed: page.pressAdd()
        onClicked: page.releaseAdd()
    }

    EmbyAccountsPage { id: page }

    EmptyStateView {
        anchors.fill: parent
        visible: page.accounts.length === 0
        iconName: "dns"
        title: "还没有账号"
        message: "添加自己的 Emby 服务器，随时观看收藏的影片"

        FilledButton {
            focus: page.accounts.length === 0
            iconName: "add"
            text: "添加账号"
            onPressed: page.pressAdd()
            onClicked: page.releaseAdd()
        }
    }
    ScrollingBody {
        id: body

        visible: page.accounts.length > 0
        sideMargin: 16

        SegmentedList {
            width: parent.width

            Repeater {
                model: page.accounts

                SegmentedListItem {
                    id: row

                    required property var modelData

                    AccountTile {
                        account: row.modelData
                        onClicked: page.choose(row.modelData.id)

                        Icon {
                            visible: row.modelData.isCurrent
                            name: "check_circle"
                            size: 20
                            color: Theme.primary
                        }
                        AppText {
                            visible: row.modelData.isCurrent
                            text: "当前"
                            color: Theme.primary
                            font: Theme.labelLarge
                        }
                        MenuButton {
                            popup: AppMenu {
                                MenuOptionItem {
                                    text: "编辑"
                                    iconName: "edit"
                                    onTriggered: page.editAccount(row.modelData.id)
                                }
                                MenuOptionItem {
                                    text: "删除"
                                    iconName: "delete"
                                    isDestructive: true
                                    onTriggered: page.remove(row.modelData.id)
                                }
                            }
                        }
                    }
                }
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        visible: body.visible
        flickable: body
        onRefreshed: page.reload()
    }
}

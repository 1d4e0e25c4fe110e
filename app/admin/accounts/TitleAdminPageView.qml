import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Core
import Kivora.Ui

/// Gives people titles, and shows who has one.
AppPage {
    id: view

    readonly property bool hasSelection: page.selectedUser.userId !== 0

    component Section: SurfaceCard {
        id: section

        required property string iconName
        required property string title
        property string remark
        default property alias content: column.data

        width: parent.width

        Column {
            id: column

            spacing: 12

            RowLayout {
                width: parent.width
                spacing: 8

                Icon {
                    name: section.iconName
                    color: Theme.primary
                }
                AppText {
                    Layout.fillWidth: true
                    text: section.title
                    font.pixelSize: 16
                    font.weight: Font.Bold
                    Accessible.role: Accessible.Heading
                }
                AppText {
                    text: section.remark
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
            }
        }
    }

    title: "头衔管理"
    scroller: body
    actions: IconButton {
        iconName: "refresh"
        text: "刷新列表"
        onClicked: page.refresh()
    }

    TitleAdminPage {
        id: page

        onTitleChosen: title => {
            titleField.text = title
            // The editor may have opened out of sight.
            Qt.callLater(titleField.forceActiveFocus, Qt.TabFocusReason)
        }
    }
    Connections {
        target: page.titledUsers
        function onRefreshFailed(errorText: string): void { Notices.showErrorToast(errorText) }
    }

    ScrollingBody {
        id: body

        sideMargin: 16
        spacing: 16

        Section {
            iconName: "search"
            title: "搜索用户设置头衔"

            RowLayout {
                width: parent.width
                spacing: 12

                AppTextField {
                    id: email

                    Layout.fillWidth: true
                    focus: true
                    placeholderText: "输入用户邮箱"
                    characters: Qt.ImhEmailCharactersOnly
                    onAccepted: page.search(text)
                }
                FilledButton {
                    text: "搜索"
                    isBusy: page.isSearching
                    onClicked: page.search(email.text)
                }
            }
        }
        Section {
            visible: page.searchResults.length > 0
            iconName: "people"
            title: "搜索结果"

            Repeater {
                model: page.searchResults

                TitledUserRow {
                    required property adminUser modelData

                    width: parent.width
                    user: modelData
                    isSelected: user.userId === page.selectedUser.userId
                    onClicked: page.select(user)
                }
            }
        }
        Section {
            visible: view.hasSelection
            iconName: "edit"
            title: "编辑头衔"

            AppText {
                width: parent.width
                text: "为用户 " + (page.selectedUser.username || "Unknown") + " 设置头衔"
                wrapMode: Text.Wrap
                color: Theme.onSurfaceVariant
            }
            AppTextField {
                id: titleField

                width: parent.width
                placeholderText: "输入头衔（留空则清除头衔）"
                maximumLength: 50
                hasCounter: true
                onAccepted: page.assign(text)
            }
            FilledButton {
                width: parent.width
                text: "设置头衔"
                isBusy: page.isAssigning
                onClicked: page.assign(titleField.text)
            }
        }
        Section {
            id: titled

            readonly property PagedListModel users: page.titledUsers

            iconName: "military_tech"
            title: "已设置头衔的用户"
            remark: users.count > 0 ? "共" + users.count + "位用户" : ""
            Component.onCompleted: users.loadMore()

            Repeater {
                model: titled.users

                TitledUserRow {
                    required property adminUser item

                    width: parent.width
                    user: item
                    isSelected: user.userId === page.selectedUser.userId
                    onClicked: page.select(user)
                }
            }
            Item {
                width: parent.width
                height: 48
                visible: titled.users.isLoading

                ProgressRing {
                    anchors.centerIn: parent
                    size: 24
                }
            }
            EmptyStateView {
                width: parent.width
                visible: titled.users.count === 0 && !titled.users.isLoading
                isCompact: true
                iconName: titled.users.errorText ? "error_outline" : "military_tech"
                title: titled.users.errorText || "暂无用户设置头衔"

                TonalButton {
                    visible: titled.users.errorText !== ""
                    iconName: "refresh"
                    text: "重试"
                    onClicked: page.loadMore()
                }
            }
            AppText {
                width: parent.width
                visible: titled.users.count > 0 && text !== ""
                text: titled.users.errorText
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
                color: Theme.error
            }
            TextButton {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: titled.users.count > 0 && !titled.users.isLoading && !titled.users.isAtEnd
                text: "加载更多"
                onClicked: page.loadMore()
            }
        }
    }
}

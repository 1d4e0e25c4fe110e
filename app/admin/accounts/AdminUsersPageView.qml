import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Finds accounts, and changes them or shuts them out.
AppPage {
    id: view

    title: "用户管理"
    scroller: list

    AdminUsersPage {
        id: page

        onSearchEnded: {
            field.clear()
            field.lastSearch = ""
        }
    }
    Connections {
        target: page.pager
        function onTurned(): void { Qt.callLater(list.positionViewAtBeginning) }
    }

    SearchField {
        id: field

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: list.rowWidth
        focus: true
        pause: 500
        placeholderText: "搜索用户名或邮箱…"
        onSearched: page.search(text)
    }
    PagedListView {
        id: list

        anchors {
            top: field.bottom; topMargin: 12
            bottom: pager.visible ? pager.top : parent.bottom
            left: parent.left; right: parent.right
        }
        sideMargin: 16
        bottomMargin: 16
        spacing: 8
        pages: page.users
        emptyIcon: field.text !== "" ? "search_off" : "people"
        emptyTitle: field.text !== "" ? "没有匹配的用户" : "还没有用户"
        emptyMessage: field.text !== "" ? "换个用户名或邮箱再试" : ""
        delegate: AdminUserCard {
            required property adminUser item

            width: list.rowWidth
            user: item
            onClicked: page.showDetails(item)
            onChosen: action => {
                if (action === "edit")
                    page.edit(item)
                else if (action === "disable")
                    page.disable(item)
                else if (action === "enable")
                    page.enable(item)
                else if (action === "reset_password")
                    page.resetPassword(item)
            }
        }
    }
    PageTurnerBar {
        id: pager

        anchors { bottom: parent.bottom; bottomMargin: 12; horizontalCenter: parent.horizontalCenter }
        pager: page.pager
    }
}

import QtQuick
import Kivora.Ui
import Kivora.Webdav

/// The accounts on WebDAV servers. Closes with true once another one is current.
AppPage {
    id: view

    title: "WebDAV账号管理"
    scroller: body
    actions: IconButton {
        iconName: "add"
        text: "添加账号"
        onClicked: page.addAccount()
    }

    WebDavAccountsPage {
        id: page
        onSwitched: view.route.close(true)
    }

    EmptyStateView {
        anchors.fill: parent
        visible: page.count === 0
        iconName: "cloud_off"
        title: "没有保存的WebDAV账号"

        FilledButton {
            focus: page.count === 0
            iconName: "add"
            text: "添加账号"
            onClicked: page.addAccount()
        }
    }
    ScrollingBody {
        id: body

        visible: page.count > 0
        enabled: !page.isBusy
        sideMargin: 16
        spacing: 12

        Repeater {
            model: page.accounts

            WebDavAccountCard {
                required property var item

                width: parent.width
                account: item
                onClicked: page.choose(account.id)
                onEditRequested: page.editAccount(account.id)
                onDeleteRequested: page.remove(account.id)
            }
        }
    }
    Rectangle {
        anchors.fill: parent
        visible: page.isBusy
        color: Qt.alpha("black", 0.3)

        ProgressRing { anchors.centerIn: parent }
    }
}

import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

AppPage {
    id: view

    title: "115 网盘登录"

    Pan115LoginPage {
        id: page

        onSignedIn: view.route.close(true)
    }

    AppTabBar {
        id: tabs

        width: parent.width

        AppTabButton { text: "扫码登录" }
        AppTabButton { text: "手动输入" }
    }
    Item {
        anchors { top: tabs.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }

        ScrollingBody {
            visible: tabs.currentIndex === 0
            maximumWidth: 420
            sideMargin: 16
            spacing: 16

            AppText {
                width: parent.width
                topPadding: 16
                text: "打开 115生活 App，点右上角「扫一扫」登录"
                font: Theme.titleMedium
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            QrCode {
                anchors.horizontalCenter: parent.horizontalCenter
                content: page.code
                isLoading: page.isLoading
                problem: "二维码加载失败"
            }
            AppText {
                width: parent.width
                text: page.status
                font: Theme.titleMedium
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
                Accessible.role: Accessible.AlertMessage
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: page.problem
                color: Theme.error
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            TonalButton {
                anchors.horizontalCenter: parent.horizontalCenter
                iconName: "refresh"
                text: "刷新二维码"
                onClicked: page.refresh()
            }
            AppText {
                width: parent.width
                text: "二维码有效期约 5 分钟。"
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignHCenter
            }
        }
        ScrollingBody {
            visible: tabs.currentIndex === 1
            maximumWidth: 560
            sideMargin: 16
            spacing: 16

            AppText {
                width: parent.width
                topPadding: 16
                text: "粘贴 115 Cookie"
                font: Theme.titleMedium
                Accessible.role: Accessible.Heading
            }
            AppText {
                width: parent.width
                text: "在浏览器登录 115 网页版后，从开发者工具复制完整的 Cookie。"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
            AppTextArea {
                id: cookie

                width: parent.width
                placeholderText: "在此粘贴 Cookie"
                minimumLines: 6
                maximumLines: 8
            }
            ProblemLine {
                width: parent.width
                text: page.problem
            }
            Row {
                spacing: 8

                FilledButton {
                    iconName: "login"
                    text: "登录"
                    onClicked: page.submitCookie(cookie.text)
                }
                TonalButton {
                    iconName: "content_paste"
                    text: "粘贴"
                    onClicked: cookie.text = page.clipboardText() || cookie.text
                }
            }
        }
    }
}

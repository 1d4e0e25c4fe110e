import QtQuick
import QtQuick.Layouts
import Kivora.QuarkPages
import Kivora.Ui

AppPage {
    id: view

    title: "夸克云盘登录"

    QuarkLoginPage {
        id: page

        onSignedIn: view.route.close(true)
        onPastingWanted: cookie => {
            if (tabs.currentIndex === 1)
                tabs.currentIndex = 2
            pasted.cookie = cookie || pasted.cookie
        }
    }

    AppTabBar {
        id: tabs

        width: parent.width

        AppTabButton { text: "扫码登录" }
        AppTabButton { text: "登录网页" }
        AppTabButton { text: "手动输入" }
    }
    Rectangle {
        id: hint

        anchors { top: tabs.bottom; left: parent.left; right: parent.right; margins: 12 }
        visible: !closeButton.isPressedOnce
        height: visible ? hintRow.implicitHeight + 8 : 0
        radius: Theme.radiusMedium
        color: Theme.secondaryContainer

        RowLayout {
            id: hintRow

            anchors { left: parent.left; right: parent.right; leftMargin: 14; verticalCenter: parent.verticalCenter }
            spacing: 10

            Icon {
                name: "speed"
                size: 20
                color: Theme.onSecondaryContainer
            }
            AppText {
                Layout.fillWidth: true
                text: "由于夸克云盘的限速策略，建议开通夸克VIP才能正常播放视频"
                color: Theme.onSecondaryContainer
                wrapMode: Text.Wrap
            }
            IconButton {
                id: closeButton

                property bool isPressedOnce: false

                iconName: "close"
                iconSize: 18
                text: "关闭"
                contentColor: Theme.onSecondaryContainer
                onClicked: isPressedOnce = true
            }
        }
    }

    Item {
        anchors { top: hint.bottom; topMargin: hint.visible ? 8 : 0; bottom: parent.bottom }
        width: parent.width

        QrSignInForm {
            visible: tabs.currentIndex === 0
            hint: "打开夸克 App，点右上角「扫一扫」登录"
            signIn: page.qr
        }
        WebSignIn {
            anchors.fill: parent
            visible: tabs.currentIndex === 1
            signIn: page.web
        }
        CookieSignInForm {
            id: pasted

            visible: tabs.currentIndex === 2
            title: "请输入 Cookie"
            hint: "在浏览器登录 " + page.webHost + " 后，从开发者工具复制完整 Cookie。"
            problem: page.cookieProblem
            isBusy: page.isCheckingCookie
            onSubmitted: page.loginWithCookie(cookie)

            TextButton {
                text: "如何获取Cookie?"
                onClicked: page.showCookieHelp()
            }
        }
    }
}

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

        QrSignInForm {
            visible: tabs.currentIndex === 0
            hint: "打开 115生活 App，点右上角「扫一扫」登录"
            signIn: page
        }
        CookieSignInForm {
            visible: tabs.currentIndex === 1
            title: "粘贴 115 Cookie"
            hint: "在浏览器登录 115 网页版后，从开发者工具复制完整的 Cookie。"
            problem: page.problem
            onSubmitted: page.submitCookie(cookie)
        }
    }
}

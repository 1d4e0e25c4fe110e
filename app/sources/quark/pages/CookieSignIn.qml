import QtQuick
import Kivora.QuarkPages
import Kivora.Ui

/// For those who are signed in in a browser and bring their cookie from there.
ScrollingBody {
    id: view

    required property QuarkLoginPage page

    maximumWidth: 560
    sideMargin: 16
    spacing: 16

    AppText {
        width: parent.width
        text: "请输入 Cookie"
        font: Theme.titleMedium
    }
    AppText {
        width: parent.width
        text: "在浏览器登录 " + view.page.webHost + " 后，从开发者工具复制完整 Cookie。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppTextArea {
        id: field

        width: parent.width
        placeholderText: "在此粘贴 Cookie"
        errorText: view.page.cookieProblem
        onTextChanged: view.page.cookie = text

        // It may also come from the clipboard or from the drive's own page.
        Connections {
            target: view.page
            function onChanged() { if (field.text !== view.page.cookie) field.text = view.page.cookie }
        }
    }
    Row {
        spacing: 8

        FilledButton {
            text: view.page.isCheckingCookie ? "登录中..." : "登录"
            isBusy: view.page.isCheckingCookie
            onClicked: view.page.loginWithCookie()
        }
        TonalButton {
            iconName: "content_paste"
            text: "粘贴"
            onClicked: view.page.pasteCookie()
        }
        TextButton {
            text: "如何获取Cookie?"
            onClicked: view.page.showCookieHelp()
        }
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.QuarkPages
import Kivora.Ui
import Kivora.WebPages

/// The drive's own page, to sign in as in a browser.
ColumnLayout {
    id: view

    required property QuarkWebSignIn signIn

    spacing: 0
    // Showing web pages takes a program of its own: it starts when somebody comes here.
    onVisibleChanged: if (visible) signIn?.start()

    AppText {
        Layout.fillWidth: true
        Layout.margins: 12
        text: "在下方页面登录夸克云盘，登录成功后自动获取 Cookie"
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    RowLayout {
        Layout.fillWidth: true
        Layout.leftMargin: 16
        Layout.rightMargin: 16
        Layout.bottomMargin: 8
        spacing: 8

        Icon {
            name: view.isReady ? "check_circle" : "hourglass_empty"
            size: 20
            color: view.isReady ? Theme.primary : Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            text: view.isLoading ? "页面加载中..." : view.signIn.status
            wrapMode: Text.Wrap
        }
        TextButton {
            visible: view.isReady
            text: "手动获取"
            onClicked: view.signIn.captureCookies()
        }
    }
    Divider { Layout.fillWidth: true }
    Item {
        Layout.fillWidth: true
        Layout.fillHeight: true

        Loader {
            anchors.fill: parent
            active: view.isReady
            focus: true
            sourceComponent: WebviewSurface {
                webview: view.signIn.webview
                focus: true
            }
        }
        LoadingSpinner {
            anchors.centerIn: parent
            visible: view.isLoading
            label: "WebView加载中..."
        }
    }

    readonly property bool isLoading: signIn?.isLoading ?? true
    readonly property bool isReady: (signIn?.webview ?? null) !== null
}

import QtQuick
import Kivora.QuarkPages
import Kivora.Ui

/// The code that the drive's app on a phone scans.
ScrollingBody {
    id: view

    required property QuarkQrSignIn signIn

    maximumWidth: 420
    sideMargin: 16
    spacing: 16

    AppText {
        width: parent.width
        text: "打开夸克 App，点右上角「扫一扫」登录"
        font: Theme.titleMedium
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    QrCode {
        anchors.horizontalCenter: parent.horizontalCenter
        content: view.signIn?.code ?? ""
        isLoading: view.signIn?.isLoading ?? true
        problem: "二维码加载失败"
    }
    AppText {
        width: parent.width
        text: view.signIn?.status ?? ""
        font.pixelSize: 16
        font.weight: Font.Bold
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
    }
    AppText {
        width: parent.width
        visible: text !== ""
        text: view.signIn?.problem ?? ""
        color: Theme.error
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    TonalButton {
        anchors.horizontalCenter: parent.horizontalCenter
        iconName: "refresh"
        text: "刷新二维码"
        onClicked: view.signIn.refresh()
    }
    AppText {
        width: parent.width
        text: "二维码有效期约 5 分钟。"
        color: Theme.onSurfaceVariant
        font.pixelSize: 12
        horizontalAlignment: Text.AlignHCenter
    }
}

import QtQuick
import Kivora.Ui

/// Signs in to an outside service with a code that its app on a phone scans:
///
///     QrSignInForm { hint: "打开 App，点右上角「扫一扫」登录"; signIn: page }
///
/// `signIn` has the `code`, `isLoading`, `status`, `problem` and `refresh()`; null until it is there.
ScrollingBody {
    id: form

    required property string hint
    required property var signIn

    maximumWidth: 420
    sideMargin: 16
    spacing: 16

    AppText {
        width: parent.width
        topPadding: 8
        text: form.hint
        font: Theme.titleMedium
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    QrCode {
        anchors.horizontalCenter: parent.horizontalCenter
        content: form.signIn?.code ?? ""
        isLoading: form.signIn?.isLoading ?? true
        problem: "二维码加载失败"
    }
    AppText {
        width: parent.width
        text: form.signIn?.status ?? ""
        font: Theme.titleMedium
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
    }
    AppText {
        width: parent.width
        visible: text !== ""
        text: form.signIn?.problem ?? ""
        color: Theme.error
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    TonalButton {
        anchors.horizontalCenter: parent.horizontalCenter
        iconName: "refresh"
        text: "刷新二维码"
        onClicked: form.signIn.refresh()
    }
    AppText {
        width: parent.width
        text: "二维码有效期约 5 分钟。"
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
    }
}

import QtQuick
import Kivora.BilibiliPages
import Kivora.Ui

/// Signs in with a code that bilibili's app scans. Closes with true when that is done.
AppDialog {
    id: view

    title: "B站登录"
    preferredWidth: 340
    canAccept: false
    actions: [
        TextButton {
            text: "关闭"
            focus: true
            onClicked: view.route.close(false)
        },
        FilledButton {
            visible: dialog.canRefresh
            iconName: "refresh"
            text: "刷新二维码"
            onClicked: dialog.refreshQrCode()
        }
    ]

    BilibiliTvLoginDialog {
        id: dialog

        onSignedIn: closing.start()
    }
    // Long enough to be read.
    Timer {
        id: closing

        interval: 800
        onTriggered: view.route.close(true)
    }

    QrCode {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 200
        height: 200
        content: dialog.isFailed ? "" : dialog.qrContent
        isLoading: dialog.isLoading
        problem: "无法加载二维码"
    }
    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: dialog.isDone
        name: "check_circle"
        color: Theme.primary
    }
    AppText {
        width: parent.width
        text: dialog.message
        color: dialog.isFailed ? Theme.error : Theme.onSurface
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        Accessible.role: Accessible.AlertMessage
    }
    AppText {
        width: parent.width
        text: dialog.timeLeft ? "剩余时间: " + dialog.timeLeft : ""
        color: Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
    }
}

import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

AppDialog {
    id: view

    required property string drive

    title: "配置115 Cookie"
    onAccepted: {
        dialog.save(cookie.text)
        route.close(true)
    }
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        FilledButton {
            text: "保存"
            onClicked: view.accepted()
        }
    ]

    Pan115CookieDialog {
        id: dialog

        onLoaded: cookie.text = dialog.cookie
    }
    AppTextArea {
        id: cookie

        width: parent.width
        focus: true
        label: "Cookie"
        characters: Qt.ImhLatinOnly
        minimumLines: 1
        maximumLines: 3
    }
    AppText {
        width: parent.width
        text: "Cookie 仅用于获取分享视频的播放地址。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
}

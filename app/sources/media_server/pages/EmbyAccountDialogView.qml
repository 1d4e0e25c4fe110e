import QtQuick
import Kivora.MediaServer
import Kivora.MediaServerPages
import Kivora.Ui

/// Where a media server is and who one is there.
AppDialog {
    id: view

    property string accountId
    property string serverUrl
    property string username
    property string serverName
    readonly property bool isNew: accountId === ""
    /// The rest is as it was when it let the person in.
    readonly property bool needsPassword: EmbyProvider.needsPassword && accountId === EmbyProvider.accountId

    title: isNew ? "添加 Emby 账号" : "编辑账号"
    canAccept: !form.isBusy
    onAccepted: form.submit(address.text, user.text, password.text, name.text)
    leading: AppText {
        visible: form.isBusy
        text: view.isNew ? "正在验证账号..." : "正在保存..."
        color: Theme.onSurfaceVariant
    }
    actions: [
        TextButton {
            text: "取消"
            enabled: !form.isBusy
            onClicked: view.route.close()
        },
        FilledButton {
            text: view.isNew ? "添加" : "保存"
            isBusy: form.isBusy
            onClicked: view.accepted()
        }
    ]

    EmbyAccountDialog {
        id: form
        accountId: view.accountId
        onSaved: view.route.close()
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: form.isBusy
    }
    AppTextField {
        id: name
        width: parent.width
        visible: !view.isNew
        enabled: !form.isBusy
        nextField: address
        label: "服务器名称（可选）"
        text: view.serverName
    }
    AppTextField {
        id: address
        width: parent.width
        focus: !view.needsPassword
        enabled: !form.isBusy
        nextField: user
        label: "服务器地址"
        placeholderText: "http://192.168.1.10:8096"
        text: view.serverUrl
        characters: Qt.ImhUrlCharactersOnly
    }
    AppTextField {
        id: user
        width: parent.width
        enabled: !form.isBusy
        nextField: password
        label: "用户名"
        text: view.username
    }
    AppTextField {
        id: password
        width: parent.width
        enabled: !form.isBusy
        isPassword: true
        focus: view.needsPassword
        label: view.needsPassword ? "密码" : view.isNew ? "密码（可选）" : "新密码（留空则不修改）"
    }
}

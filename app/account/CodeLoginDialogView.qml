import QtQuick
import Kivora.Account
import Kivora.Ui

/// Signs in with a mailed code. The sign-in closes it, together with the screen below.
AppDialog {
    id: view

    /// What the person has typed elsewhere already.
    property string email

    radius: 20
    title: AppStrings.text("验证码登录", "Sign in with a code")
    onAccepted: dialog.submitForm()
    Component.onCompleted: dialog.email.text = email
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: AppStrings.text("登录", "Sign in")
            enabled: !dialog.isSendingCode
            isBusy: dialog.isSubmitting
            onClicked: dialog.submitForm()
        }
    ]

    CodeLoginDialog { id: dialog }

    AppText {
        width: parent.width
        text: AppStrings.text("用注册邮箱收验证码直接登录，不用输密码",
                              "We mail a code to the address you registered with. No password needed.")
        color: Theme.onSurfaceVariant
        font.pixelSize: 13
        wrapMode: Text.Wrap
    }
    EmailField {
        width: parent.width
        focus: true
        field: dialog.email
        form: dialog
        nextField: code
        onCodeWanted: dialog.askForCode()
    }
    CodeField {
        id: code
        width: parent.width
        field: dialog.code
    }
}

import QtQuick
import Kivora.Account
import Kivora.Ui

/// Signs in with a mailed code. The sign-in closes it, together with the screen below.
MailedCodeDialogFrame {
    title: AppStrings.text("验证码登录", "Sign in with a code")
    confirmLabel: AppStrings.text("登录", "Sign in")
    form: CodeLoginDialog { id: dialog }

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

import Kivora.Account
import Kivora.Ui

/// Asks for the mailed code and a new password; closes with the address once it is changed.
MailedCodeDialogFrame {
    id: view

    title: AppStrings.text("重置密码", "Reset your password")
    confirmLabel: AppStrings.text("重置密码", "Reset password")
    form: ResetPasswordDialog {
        id: dialog
        onDone: email => view.route.close(email)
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
        nextField: password
    }
    FormTextField {
        id: password
        width: parent.width
        field: dialog.newPassword
        label: AppStrings.text("新密码", "New password")
        helperText: AppStrings.text("至少 6 位", "At least 6 characters")
        isPassword: true
        canReveal: false
    }
}

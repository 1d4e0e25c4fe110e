import QtQuick
import Kivora.Account
import Kivora.Ui

/// Asks for the mailed code and a new password; closes with the address once it is changed.
AppDialog {
    id: view

    /// What the person has typed elsewhere already.
    property string email

    radius: 20
    title: AppStrings.text("重置密码", "Reset your password")
    onAccepted: dialog.submitForm()
    Component.onCompleted: dialog.email.text = email
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: AppStrings.text("重置密码", "Reset password")
            enabled: !dialog.isSendingCode
            isBusy: dialog.isSubmitting
            onClicked: dialog.submitForm()
        }
    ]

    ResetPasswordDialog {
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

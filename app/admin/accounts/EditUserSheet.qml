import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Closes with true when the account has its new names.
EditorSheet {
    id: sheet

    required property real userId
    required property string username
    required property string email

    title: "编辑用户: " + (username || "未知用户")
    isBusy: form.isSending
    onAccepted: form.rename(nameField.text, emailField.text)

    UserForm {
        id: form

        userId: sheet.userId
        onSaved: sheet.route.close(true)
    }
    AppTextField {
        id: nameField

        width: parent.width
        focus: true
        leadingIcon: "person"
        label: "用户名"
        text: sheet.username
        nextField: emailField
    }
    AppTextField {
        id: emailField

        width: parent.width
        leadingIcon: "email"
        label: "邮箱"
        text: sheet.email
        characters: Qt.ImhEmailCharactersOnly
    }
}

import QtQuick
import Kivora.Account
import Kivora.Ui

/// What a new account needs.
FocusScope {
    id: root

    required property AuthPage page

    implicitHeight: column.implicitHeight

    Column {
        id: column
        width: parent.width
        spacing: 12

        FormTextField {
            width: parent.width
            focus: true
            field: root.page.username
            nextField: email
            label: AppStrings.text("用户名", "User name")
        }
        EmailField {
            id: email
            width: parent.width
            field: root.page.email
            form: root.page
            nextField: code
            onCodeWanted: root.page.askForRegisterCode()
        }
        CodeField {
            id: code
            width: parent.width
            field: root.page.code
            nextField: password
        }
        FormTextField {
            id: password
            width: parent.width
            field: root.page.newPassword
            nextField: invitation
            label: AppStrings.text("密码", "Password")
            placeholderText: AppStrings.text("至少 6 位", "At least 6 characters")
            isPassword: true
        }
        FormTextField {
            id: invitation
            width: parent.width
            field: root.page.inviteCode
            label: AppStrings.text("邀请码（选填）", "Invitation code (optional)")
            characters: Qt.ImhLatinOnly
            onTextEdited: {
                const code = root.page.codeInInvitation(text)
                FieldText.change(invitation, code, code.length)
            }
            onAccepted: root.page.submitForm()
        }
    }
}

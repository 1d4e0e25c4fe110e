import QtQuick
import Kivora.Account
import Kivora.Core
import Kivora.Ui

/// Who somebody is, and the two ways on for those who do not know their password.
FocusScope {
    id: root

    required property AuthPage page

    implicitHeight: column.implicitHeight

    Column {
        id: column
        width: parent.width
        spacing: 16

        FormTextField {
            id: identifier
            width: parent.width
            focus: true
            field: root.page.identifier
            nextField: password
            label: AppStrings.text("邮箱或用户名", "E-mail or user name")
            inputMethodHints: Qt.ImhNoAutoUppercase | Qt.ImhNoPredictiveText
        }
        FormTextField {
            id: password
            width: parent.width
            field: root.page.password
            label: AppStrings.text("密码", "Password")
            isPassword: true
            onAccepted: root.page.submitForm()
        }
        Row {
            anchors.right: parent.right
            anchors.rightMargin: -12

            TextButton {
                visible: (AppConfigProvider.revision, AppConfigProvider.isFeatureEnabled("code_login"))
                enabled: !root.page.isBusy
                text: AppStrings.text("验证码登录", "Use a code")
                onClicked: root.page.showCodeLoginDialog()
            }
            TextButton {
                enabled: !root.page.isBusy
                text: AppStrings.text("忘记密码？", "Forgot password?")
                onClicked: root.page.openResetPassword()
            }
        }
    }
}

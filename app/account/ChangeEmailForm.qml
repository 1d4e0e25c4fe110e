import QtQuick
import Kivora.Account
import Kivora.Ui

/// The new address, the password that allows it and the code that proves it.
FocusScope {
    id: root

    required property ChangeEmailPage change

    implicitHeight: card.implicitHeight

    SurfaceCard {
        id: card

        objectName: "change_email_form_card"
        width: parent.width
        radius: 24

        Column {
            id: fields

            spacing: 12

            FormTextField {
                objectName: "change_email_new_email_field"
                width: fields.width
                hasOutline: true
                focus: true
                enabled: !root.change.isSubmitting
                field: root.change.newEmail
                nextField: password
                speaksEarly: true
                label: AppStrings.text("新邮箱", "New e-mail")
                helperText: AppStrings.text("换绑后使用新邮箱登录", "You will sign in with it")
                leadingIcon: "alternate_email"
                characters: Qt.ImhEmailCharactersOnly
            }
            FormTextField {
                id: password
                objectName: "change_email_password_field"
                width: fields.width
                hasOutline: true
                enabled: !root.change.isSubmitting
                field: root.change.password
                nextField: code
                label: AppStrings.text("当前账号密码", "Current password")
                helperText: AppStrings.text("用于确认是你本人操作", "To be sure that it is you")
                leadingIcon: "lock"
                isPassword: true
            }
            CodeField {
                id: code
                objectName: "change_email_code_field"
                width: fields.width
                hasOutline: true
                enabled: !root.change.isSubmitting
                field: root.change.code
                helperText: AppStrings.text("发送到新邮箱的 6 位验证码", "The 6 digits that went to the new address")
                leadingIcon: "verified_user"
                onAccepted: root.change.submitForm()
            }
            Item {
                width: fields.width
                height: 40

                TextButton {
                    objectName: "change_email_send_code_button"
                    anchors.verticalCenter: parent.verticalCenter
                    visible: root.change.countdown === 0
                    iconName: "send"
                    enabled: !root.change.isSubmitting
                    isBusy: root.change.isSendingCode
                    text: root.change.hasSentCode ? AppStrings.text("重新发送验证码", "Send another code")
                                                  : AppStrings.text("发送验证码", "Send the code")
                    onClicked: root.change.askForCode()
                }
                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    leftPadding: 16
                    visible: root.change.countdown > 0
                    text: AppStrings.text(root.change.countdown + " 秒后可重新发送",
                                          "Another code in " + root.change.countdown + " s")
                    color: Theme.onSurfaceVariant
                    font.pixelSize: 13
                }
            }
        }
    }
}

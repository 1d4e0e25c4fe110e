import QtQuick
import Kivora.Account
import Kivora.Ui

/// A dialog of the account screen, around its fields.
AppDialog {
    id: view

    required property MailedCodeDialog form
    required property string confirmLabel
    /// What the person has typed elsewhere already.
    property string email

    radius: 20
    onAccepted: form.submitForm()
    Component.onCompleted: form.email.text = email
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: view.confirmLabel
            enabled: !view.form.isSendingCode
            isBusy: view.form.isSubmitting
            onClicked: view.form.submitForm()
        }
    ]

    Binding {
        target: view.route
        property: "holdsBack"
        value: view.form.hasSentCode
    }
    Connections {
        target: view.route
        function onBackRequested(): void { view.form.leave() }
    }
    Connections {
        target: view.form
        function onLeft(): void { view.route.close() }
    }
}

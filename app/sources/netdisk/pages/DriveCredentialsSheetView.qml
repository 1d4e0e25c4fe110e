import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

EditorSheet {
    id: view

    required property string drive

    title: form.title
    isBusy: form.isSaving
    onAccepted: form.save(account.text, password.text)

    DriveCredentialsSheet {
        id: form

        drive: view.drive
        onLoaded: {
            account.text = form.account
            password.text = form.password
        }
        onSaved: view.route.close(true)
    }
    AppTextField {
        id: account

        width: parent.width
        focus: true
        nextField: password
        label: form.accountLabel
        characters: Qt.ImhLatinOnly
    }
    AppTextField {
        id: password

        width: parent.width
        label: "密码"
        isPassword: true
    }
    AppText {
        width: parent.width
        text: "保存前会先验证账号密码。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    ProblemLine {
        width: parent.width
        text: form.problem
    }
}

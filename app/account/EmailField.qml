import QtQuick
import Kivora.Account
import Kivora.Ui

/// The address that a code goes to, with the button that asks for the code.
FormTextField {
    id: root

    required property AccountForm form
    signal codeWanted

    label: AppStrings.text("邮箱", "E-mail")
    characters: Qt.ImhEmailCharactersOnly
    rightPadding: Math.max(codeButton.width, 56) + 8

    TextButton {
        id: codeButton
        anchors { right: parent.right; rightMargin: 4 }
        y: (root.height - root.bottomInset - height) / 2
        visible: root.form.countdown === 0
        enabled: !root.form.isBusy || root.form.isSendingCode
        isBusy: root.form.isSendingCode
        text: AppStrings.text("获取验证码", "Get a code")
        onClicked: root.codeWanted()
    }
    // The second press of a double click on the button is none in the field.
    MouseArea {
        anchors.fill: codeButton
        visible: !codeButton.visible
    }
    AppText {
        anchors { right: parent.right; rightMargin: 16 }
        y: (root.height - root.bottomInset - height) / 2
        visible: root.form.countdown > 0
        text: root.form.countdown + "s"
        color: Theme.onSurfaceVariant
        font.pixelSize: 13
        Accessible.name: AppStrings.text(root.form.countdown + " 秒后可重新获取",
                                         "Another code in " + root.form.countdown + " s")
    }
}

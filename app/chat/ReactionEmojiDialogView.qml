import QtQuick
import Kivora.Ui

/// Asks for one more emoji to react with. It closes with the text.
AppDialog {
    id: dialog

    title: "添加反应表情"
    onAccepted: route.close(field.text)
    actions: [
        TextButton {
            text: "取消"
            onClicked: dialog.route.close()
        },
        FilledButton {
            iconName: "add"
            text: "添加"
            onClicked: dialog.accepted()
        }
    ]

    AppTextField {
        id: field

        width: parent.width
        implicitHeight: 72 + bottomPadding
        focus: true
        placeholderText: "输入表情符号"
        helperText: "可以从系统表情键盘中选择"
        font: text !== "" ? Theme.headlineLarge : Theme.bodyLarge
        horizontalAlignment: TextInput.AlignHCenter
    }
}

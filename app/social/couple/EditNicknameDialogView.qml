import QtQuick
import Kivora.Couple
import Kivora.Ui

/// Asks what the person calls the partner. Closes with true once it is saved.
AppDialog {
    id: dialog

    required property string nickname

    title: "编辑昵称"
    onAccepted: editor.submit(field.text)
    Component.onCompleted: field.selectAll()
    actions: [
        TextButton {
            text: "取消"
            enabled: !editor.isBusy
            onClicked: dialog.route.close()
        },
        CoupleButton {
            text: "保存"
            isBusy: editor.isBusy
            onClicked: dialog.accepted()
        }
    ]

    EditNicknameDialog {
        id: editor

        onSaved: dialog.route.close(true)
    }
    Binding {
        target: dialog.route
        property: "holdsBack"
        value: editor.isBusy
    }
    AppTextField {
        id: field

        width: parent.width
        focus: true
        enabled: !editor.isBusy
        text: dialog.nickname
        label: "情侣昵称"
        placeholderText: "输入你的昵称"
    }
}

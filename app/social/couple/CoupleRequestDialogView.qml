import QtQuick
import Kivora.Couple
import Kivora.Ui

/// Asks somebody to be a couple, or to be one again. Closes with true once the request is there.
AppDialog {
    id: dialog

    property bool isRestoring: false

    icon: "favorite"
    iconColor: Tones.couple
    title: isRestoring ? "申请恢复情侣关系" : "发送绑定申请"
    onAccepted: request.submit(email.text, message.text)
    actions: [
        TextButton {
            text: "取消"
            enabled: !request.isBusy
            onClicked: dialog.route.close()
        },
        CoupleButton {
            text: dialog.isRestoring ? "发送申请" : "发送"
            isBusy: request.isBusy
            onClicked: dialog.accepted()
        }
    ]

    CoupleRequestDialog {
        id: request

        isRestoring: dialog.isRestoring
        onSent: dialog.route.close(true)
    }
    Binding {
        target: dialog.route
        property: "holdsBack"
        value: request.isBusy
    }
    AppText {
        width: parent.width
        visible: dialog.isRestoring
        text: "想和Ta重新在一起吗？发送恢复申请吧！"
        wrapMode: Text.Wrap
    }
    AppTextField {
        id: email

        width: parent.width
        visible: !dialog.isRestoring
        focus: visible
        enabled: !request.isBusy
        nextField: message
        label: "对方邮箱"
        characters: Qt.ImhEmailCharactersOnly
        leadingIcon: "email"
    }
    AppTextArea {
        id: message

        width: parent.width
        focus: dialog.isRestoring
        enabled: !request.isBusy
        label: "想对TA说的话（可选）"
        minimumLines: 2
        maximumLines: 3
    }
}

import QtQuick
import Kivora.Ui

/// Asks what is wrong with somebody. Closes with the reason, which may be empty.
AppDialog {
    id: dialog

    title: "举报用户"
    canAccept: reason.length <= reason.maximumLength
    onAccepted: route.close(reason.text)
    actions: [
        TextButton {
            text: "取消"
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: "提交举报"
            containerColor: Theme.isDark ? "#FFB870" : "#B35C00"
            contentColor: Theme.isDark ? "#4A2800" : "white"
            enabled: dialog.canAccept
            onClicked: dialog.accepted()
        }
    ]

    AppTextArea {
        id: reason

        width: parent.width
        focus: true
        label: "请输入举报原因（可选）"
        placeholderText: "例如：骚扰、辱骂、传播不当内容等"
        maximumLength: 500
        maximumLines: 4
    }
}

import QtQuick
import Kivora.AdminReports
import Kivora.Ui

/// Asks why somebody is banned. Closes with true when the service has done it.
EditorSheet {
    id: view

    required property double userId
    required property string username

    title: "封禁用户"
    subtitle: username
    confirmLabel: "确认封禁"
    isBusy: decision.isSending
    onAccepted: decision.ban(userId, reason.text)

    ModerationDecision {
        id: decision

        onSaved: view.route.close(true)
    }
    AppTextField {
        id: reason

        width: parent.width
        focus: true
        text: "被多次举报，管理员确认后封禁"
        label: "可填写封禁原因（可选）"
        placeholderText: "请输入封禁原因"
    }
}

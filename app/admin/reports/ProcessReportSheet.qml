import QtQuick
import Kivora.AdminReports
import Kivora.Ui

/// What comes of a report, with a note for whoever sent it. Closes with true when the service has it.
EditorSheet {
    id: view

    required property var report

    title: "处理举报"
    confirmLabel: "处理"
    isBusy: decision.isSending
    onAccepted: decision.process(report, note.text)
    leading: TextButton {
        text: "忽略"
        enabled: !view.isBusy
        onClicked: decision.ignore(view.report, note.text)
    }

    ModerationDecision {
        id: decision

        onSaved: view.route.close(true)
    }
    SurfaceCard {
        width: parent.width
        color: Theme.surfaceContainerHighest

        Column {
            spacing: 4

            AppText {
                width: parent.width
                text: "房间号: " + view.report.roomCode
                font: Theme.titleSmall
            }
            AppText {
                width: parent.width
                text: "举报原因: " + view.report.reason
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
        }
    }
    AppTextArea {
        id: note

        width: parent.width
        focus: true
        maximumLines: 3
        label: "处理备注"
        placeholderText: "请输入处理备注（可选）"
    }
}

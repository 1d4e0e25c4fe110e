import QtQuick
import Kivora.AdminAnnouncements
import Kivora.Ui

/// Closes with what to tell the person once everybody has heard it.
EditorSheet {
    id: view

    title: "广播到活跃房间"
    confirmLabel: "发送广播"
    isBusy: sheet.isSending
    canAccept: message.text.trim() !== ""
    onAccepted: sheet.submit(message.text)

    RoomBroadcastSheet {
        id: sheet

        onBroadcasted: outcome => view.route.close(outcome)
    }
    AppTextArea {
        id: message

        width: parent.width
        focus: true
        placeholderText: "输入广播内容…"
        minimumLines: 2
        maximumLines: 4
    }
    AppText {
        width: parent.width
        text: "即时推送到所有正在观影的房间顶部横幅。仅触达当前在房用户；需要覆盖之后进房的用户，请同时更新常规房间公告。"
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
        wrapMode: Text.Wrap
    }
}

import QtQuick
import Kivora.AdminBots
import Kivora.Ui

/// Asks for the name of a new bot. Closes with the record of its account once the service has made it.
EditorSheet {
    id: sheet

    title: "添加 Bot"
    confirmLabel: "创建"
    isBusy: account.isSending
    onAccepted: account.submit()

    BotAccountSheet {
        id: account

        onCreated: record => sheet.route.close(record)
    }
    FormTextField {
        width: parent.width
        focus: true
        field: account.name
        label: "Bot 名称"
        placeholderText: "例如 小柚、看片助手"
        maximumLength: 50
    }
    ProblemLine {
        width: parent.width
        text: account.problem
    }
}

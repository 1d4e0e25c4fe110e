import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Asks which device nobody may use any more.
EditorSheet {
    id: sheet

    /// Belongs to the page, and with it what was typed.
    property DeviceBanForm form: DeviceBanForm {}

    title: "封禁设备"
    keepsEdits: true
    confirmLabel: "确认封禁"
    isBusy: form.isSending
    onAccepted: form.submit()

    Connections {
        target: sheet.form
        function onSaved(): void { sheet.route.close(true) }
    }
    AppTextField {
        width: parent.width
        focus: true
        label: "设备ID"
        placeholderText: "请输入要封禁的设备ID"
        characters: Qt.ImhLatinOnly
        text: sheet.form.deviceId
        errorText: sheet.form.problem
        nextField: reason
        onTextEdited: sheet.form.deviceId = text
    }
    AppTextArea {
        id: reason

        width: parent.width
        label: "封禁原因"
        placeholderText: "可选，默认为\"违规行为\""
        maximumLines: 3
        text: sheet.form.reason
        onTextChanged: sheet.form.reason = text
    }
}

import QtQuick
import Kivora.AdminReleases
import Kivora.Ui

/// The fields of a version. Closes with true once the service has taken it.
EditorSheet {
    id: sheet

    required property AppVersionForm form

    isBusy: form.isSending

    Connections {
        target: sheet.form
        function onSaved(): void { sheet.route.close(true) }
    }
    FormTextField {
        width: parent.width
        focus: true
        field: sheet.form.version
        nextField: link
        label: "版本号*"
        placeholderText: "例如: 1.0.0"
        characters: Qt.ImhLatinOnly
    }
    AppComboBox {
        readonly property var systems: sheet.form.systems

        width: parent.width
        label: "目标系统*"
        leadingIcon: "devices"
        model: systems.map(system => system.label)
        icons: systems.map(system => system.icon)
        currentIndex: systems.findIndex(system => system.value === sheet.form.system)
        onActivated: index => sheet.form.system = systems[index].value
    }
    FormTextField {
        id: link

        width: parent.width
        field: sheet.form.downloadUrl
        nextField: news
        label: "下载链接*"
        placeholderText: "输入APK下载链接"
        characters: Qt.ImhUrlCharactersOnly
    }
    AppTextArea {
        id: news

        width: parent.width
        minimumLines: 3
        label: "更新说明*"
        placeholderText: "请输入本次更新的内容"
        text: sheet.form.description.text
        errorText: sheet.form.description.problem.chinese
        onTextChanged: sheet.form.description.text = text
    }
    FormTextField {
        width: parent.width
        field: sheet.form.minVersion
        leadingIcon: "security"
        label: "最低版本要求"
        placeholderText: "例如: 1.0.0（可选）"
        characters: Qt.ImhLatinOnly
        helperText: "低于此版本的用户将被强制更新"
    }
    SwitchTile {
        x: -20
        width: parent.width + 40
        leftPadding: 0
        rightPadding: 20
        title: "强制更新"
        subtitle: "用户必须更新才能继续使用"
        isOn: sheet.form.isForceUpdate
        onSwitched: value => sheet.form.isForceUpdate = value
    }
}

import QtQuick
import Kivora.AdminActivities
import Kivora.Core
import Kivora.Ui

/// Writes a configuration. Closes with true once the service has taken it.
EditorSheet {
    id: view

    /// Empty for a new one.
    property string configKey
    property string configName
    property string description
    property string document: editor.newDocument()
    /// What a new one would replace.
    required property var takenKeys
    readonly property bool isNew: configKey === ""

    title: isNew ? "添加动态UI配置" : "编辑动态UI配置"
    confirmLabel: isNew ? "添加" : "更新"
    isBusy: editor.isSending
    onAccepted: editor.save(key.text, name.text, about.text, json.text)

    DynamicUiEditorSheet {
        id: editor
        onSaved: view.route.close(true)
    }
    UnsentText {
        route: view.route
        place: "dynamic_ui/" + view.configKey
        isNew: view.isNew
        texts: [key.text, name.text, about.text, json.text]
        onFound: texts => {
            [key, name, about, json].forEach((field, index) => field.text = texts[index])
            view.holdsUnsent = true
        }
    }
    AppTextField {
        id: key

        width: parent.width
        focus: view.isNew
        enabled: view.isNew
        label: "配置Key *"
        placeholderText: "例如: promotion_rewards"
        characters: Qt.ImhLatinOnly
        helperText: view.isNew && view.takenKeys.includes(text) ? "这个Key已有配置，保存会替换它" : ""
        text: view.configKey
        nextField: name
    }
    AppTextField {
        id: name

        width: parent.width
        focus: !view.isNew
        label: "配置名称 *"
        placeholderText: "例如: 推广有礼页面"
        text: view.configName
        nextField: about
    }
    AppTextArea {
        id: about

        width: parent.width
        minimumLines: 1
        maximumLines: 2
        label: "配置描述"
        placeholderText: "描述这个配置的用途"
        text: view.description
    }
    AppTextArea {
        id: json

        width: parent.width
        minimumLines: 8
        maximumLines: 20
        font: Qt.font({family: "monospace", pixelSize: 12})
        label: "JSON配置 *"
        placeholderText: "块式 JSON：banner / card / text / image / buttons / bullets / notice / divider / spacer"
        text: view.document
    }
    Row {
        spacing: 8

        TonalButton {
            iconName: "format_align_left"
            text: "格式化JSON"
            onClicked: json.text = editor.formatJson(json.text)
        }
        TonalButton {
            iconName: "check_circle"
            text: "验证JSON"
            onClicked: editor.validateJson(json.text)
        }
    }
}

import QtQuick
import Kivora.Stickers
import Kivora.Ui

/// Asks for the name and the address of a sticker. It closes with {name, url}.
AppDialog {
    id: dialog

    required property string name
    required property string url
    /// Nothing is wrong before somebody has tried.
    property bool hasTried: false
    readonly property string nameProblem: checks.nameProblem(nameField.text)
    readonly property string urlProblem: checks.urlProblem(urlField.text)

    title: name !== "" ? "编辑表情" : "添加表情"
    onAccepted: {
        hasTried = true
        if (!nameProblem && !urlProblem)
            route.close({ name: nameField.text.trim(), url: urlField.text.trim() })
    }
    actions: [
        TextButton {
            text: "取消"
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: "确定"
            onClicked: dialog.accepted()
        }
    ]

    GifStickerEditDialog { id: checks }

    AppTextField {
        id: nameField

        width: parent.width
        focus: true
        label: "名称"
        placeholderText: "请输入表情名称"
        text: dialog.name
        errorText: dialog.hasTried ? dialog.nameProblem : ""
    }
    AppTextField {
        id: urlField

        width: parent.width
        label: "URL"
        placeholderText: "请输入 GIF 图片 URL"
        text: dialog.url
        errorText: dialog.hasTried ? dialog.urlProblem : ""
    }
    RemoteImage {
        width: parent.width
        height: 150
        visible: !dialog.urlProblem
        source: visible ? urlField.text.trim() : ""
        isCropped: false
        placeholder: Item {
            LoadingSpinner { anchors.centerIn: parent }
        }
    }
}

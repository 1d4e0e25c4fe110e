import QtQuick
import Kivora.CmsPages
import Kivora.Ui

/// Closes with the text that is to be imported.
EditorSheet {
    id: view

    title: "粘贴导入"
    subtitle: "粘贴别人分享的订阅源内容或链接"
    confirmLabel: "开始导入"
    onAccepted: if (sheet.check()) route.close(sheet.content.text.trim())

    PasteImportSheet { id: sheet }

    AppText {
        width: parent.width
        text: "如果别人给你发了一段订阅源内容，或者一个订阅源列表链接，直接粘贴到这里即可。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppTextArea {
        id: area

        width: parent.width
        focus: true
        minimumLines: 5
        label: "分享内容或链接"
        placeholderText: "粘贴订阅源内容，或订阅源列表链接"
        text: sheet.content.text
        errorText: sheet.content.problem.chinese
        onTextChanged: sheet.content.text = text

        Connections {
            target: sheet.content
            function onTextChanged(): void {
                if (area.text !== sheet.content.text)
                    area.text = sheet.content.text
            }
        }
    }
    TonalButton {
        iconName: "content_paste"
        text: "从剪贴板粘贴"
        onClicked: sheet.paste()
    }
}

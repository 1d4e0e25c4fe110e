import QtQuick
import Kivora.Core
import Kivora.Ui

/// Closes with the texts of a film for newcomers.
EditorSheet {
    id: sheet

    required property var entry
    required property bool isNew

    title: isNew ? "添加体验片" : "编辑体验片"
    onAccepted: {
        const entered = {
            name: name.text.trim(),
            desc: description.text.trim(),
            url: address.text.trim(),
            cover: cover.text.trim()
        }
        if (entered.name === "" || entered.url === "")
            Notices.showSnackBar("片名和视频地址不能为空")
        else
            route.close(entered)
    }

    AppTextField {
        id: name

        width: parent.width
        focus: true
        nextField: description
        label: "片名 *"
        text: sheet.entry.name ?? ""
    }
    AppTextField {
        id: description

        width: parent.width
        nextField: address
        label: "描述（如：Blender 开源动画 · 10 分钟）"
        text: sheet.entry.desc ?? ""
    }
    AppTextField {
        id: address

        width: parent.width
        nextField: cover
        label: "视频地址 *"
        characters: Qt.ImhUrlCharactersOnly
        text: sheet.entry.url ?? ""
    }
    AppTextField {
        id: cover

        width: parent.width
        label: "封面图地址（可选）"
        characters: Qt.ImhUrlCharactersOnly
        text: sheet.entry.cover ?? ""
    }
}

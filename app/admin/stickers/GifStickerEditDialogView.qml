import QtQuick
import Kivora.AdminStickers
import Kivora.Stickers
import Kivora.Ui

/// Closes with true once the store has the sticker.
EditorSheet {
    id: sheet

    required property stickerRecord sticker

    title: sticker.name ? "编辑表情" : "添加表情"
    confirmLabel: "确定"
    isBusy: editor.isSending
    onAccepted: editor.submit()

    GifStickerEditDialog {
        id: editor

        sticker: sheet.sticker
        onSaved: sheet.route.close(true)
    }
    FormTextField {
        width: parent.width
        focus: true
        field: editor.name
        nextField: address
        label: "名称"
        placeholderText: "请输入表情名称"
    }
    FormTextField {
        id: address

        width: parent.width
        field: editor.url
        label: "URL"
        placeholderText: "请输入 GIF 图片 URL"
        characters: Qt.ImhUrlCharactersOnly
    }
    RemoteImage {
        width: parent.width
        height: 150
        visible: editor.preview !== ""
        source: editor.preview
        isCropped: false
        placeholder: Item {
            LoadingSpinner { anchors.centerIn: parent }
        }
    }
}

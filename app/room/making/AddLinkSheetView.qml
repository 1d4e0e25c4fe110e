import QtQuick
import Kivora.Core
import Kivora.Ui

/// Asks for a further video. Closes with an entry of a playlist.
EditorSheet {
    id: view

    title: "添加视频链接"
    confirmLabel: "添加"
    canAccept: link.text.trim() !== ""
    onAccepted: route.close({ name: name.text.trim() || "未命名", url: link.text.trim() })

    AppTextField {
        id: name

        width: parent.width
        focus: true
        nextField: link
        label: "名称"
        placeholderText: "比如：第1集"
    }
    AppTextField {
        id: link

        width: parent.width
        label: "视频链接"
        placeholderText: "mp4 / m3u8 直链"
        characters: Qt.ImhUrlCharactersOnly
    }
}

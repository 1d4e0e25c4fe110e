import QtQuick
import Kivora.PluginsPages
import Kivora.Ui

/// A link from the log, and the address of a video that it may carry. Closes with that when it is to play.
AppDialog {
    id: view

    required property AnimePlayerPage page
    required property string link
    required property string address

    title: "链接分析"
    preferredWidth: 520
    onAccepted: route.close()
    leading: TextButton {
        text: "复制原始链接"
        onClicked: view.page.copyLink(view.link)
    }
    actions: TextButton {
        text: "关闭"
        onClicked: view.route.close()
    }

    AppText {
        width: parent.width
        text: "原始链接:"
        font.weight: Font.Bold
    }
    SelectableText {
        width: parent.width
        text: view.link
        font.pixelSize: 12
        wrapMode: TextEdit.WrapAnywhere
    }
    AppText {
        width: parent.width
        text: view.address === "" ? "未能从该链接提取视频直链" : "提取到的视频直链"
        color: view.address === "" ? Theme.error : Theme.textColor
        font.weight: Font.Bold
        wrapMode: Text.Wrap
    }
    SelectableText {
        width: parent.width
        visible: view.address !== ""
        text: view.address
        font.pixelSize: 12
        wrapMode: TextEdit.WrapAnywhere
    }
    FilledButton {
        visible: view.address !== ""
        iconName: "play_arrow"
        text: "使用此链接播放"
        onClicked: view.route.close(view.address)
    }
}

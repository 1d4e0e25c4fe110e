import QtQuick
import QtQuick.Layouts
import Kivora.PluginsPages
import Kivora.Ui

/// A rule as a text that others can install.
AppDialog {
    id: view

    required property PluginEditorPage page
    required property string json

    icon: "download"
    title: "导出插件配置"
    preferredWidth: Window.width * 0.8
    onAccepted: route.close()
    actions: [
        TonalButton {
            iconName: "content_copy"
            text: "复制到剪贴板"
            onClicked: view.page.copy(view.json)
        },
        FilledButton {
            iconName: "check"
            text: "完成"
            onClicked: view.route.close()
        }
    ]

    AppText {
        width: parent.width
        text: "以下是插件的配置文件，你可以复制并保存为 .json 文件："
        wrapMode: Text.Wrap
    }
    CodeBox {
        width: parent.width
        text: view.json
    }
}

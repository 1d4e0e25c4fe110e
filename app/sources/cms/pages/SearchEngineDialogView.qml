import QtQuick
import Kivora.CmsPages
import Kivora.Ui

/// Closes with true when the source was saved, with "delete" when it is to go.
AppDialog {
    id: view

    required property int sourceId

    title: "编辑搜索引擎"
    preferredWidth: 480
    onAccepted: if (form.save()) route.close(true)
    leading: TextButton {
        text: "删除"
        contentColor: Theme.error
        onClicked: view.route.close("delete")
    }
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        FilledButton {
            text: "保存"
            onClicked: view.accepted()
        }
    ]

    SourceForm {
        id: form

        sourceId: view.sourceId
        nameMissing: "请输入引擎名称"
        urlMissing: "请输入API地址"
    }
    TextButton {
        iconName: "help"
        text: "帮助文档"
        onClicked: form.openHelp()
    }
    FormTextField {
        width: parent.width
        focus: true
        field: form.name
        nextField: url
        label: "引擎名称"
        placeholderText: "请输入搜索引擎名称"
    }
    FormTextField {
        id: url

        width: parent.width
        field: form.url
        label: "API地址"
        placeholderText: "请输入API地址"
        characters: Qt.ImhUrlCharactersOnly
    }
    SwitchTile {
        width: parent.width
        iconName: "shield"
        title: "使用代理"
        subtitle: "通过服务器中转请求，可以解决部分网络问题"
        isOn: form.usesProxy
        onSwitched: value => form.usesProxy = value
    }
}

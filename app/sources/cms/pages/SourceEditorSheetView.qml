import QtQuick
import Kivora.CmsPages
import Kivora.Ui

/// Closes with true when the source was saved, with "delete" when it is to go.
EditorSheet {
    id: view

    required property int sourceId
    readonly property bool isNew: sourceId === 0

    title: isNew ? "手动填写" : "编辑订阅源"
    subtitle: isNew ? "添加单个订阅源链接" : "修改订阅源信息"
    onAccepted: if (form.save()) route.close(true)
    leading: TextButton {
        visible: !view.isNew
        iconName: "delete"
        text: "删除"
        isDestructive: true
        contentColor: Theme.error
        onClicked: view.route.close("delete")
    }

    SourceForm {
        id: form

        sourceId: view.sourceId
        nameMissing: "请输入名称"
        urlMissing: "请输入订阅源链接"
    }
    FormTextField {
        width: parent.width
        focus: true
        field: form.name
        nextField: url
        label: "名称"
        placeholderText: "给这个订阅源起个名字"
    }
    FormTextField {
        id: url

        width: parent.width
        field: form.url
        label: "订阅源链接"
        placeholderText: "粘贴单个订阅源 API 链接"
        characters: Qt.ImhUrlCharactersOnly
    }
    SwitchTile {
        width: parent.width
        iconName: "shield"
        title: "使用代理"
        subtitle: "通过代理访问这个订阅源"
        isOn: form.usesProxy
        onSwitched: value => form.usesProxy = value
    }
}

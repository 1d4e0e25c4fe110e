import QtQuick
import Kivora.Ui

/// A configuration as the service keeps it.
AppDialog {
    id: view

    required property string configName
    required property string document

    title: "预览配置: " + configName
    preferredWidth: Window.width * 0.8
    onAccepted: route.close()
    actions: TextButton {
        text: "关闭"
        onClicked: view.route.close()
    }

    CodeBox {
        width: parent.width
        text: view.document
    }
}

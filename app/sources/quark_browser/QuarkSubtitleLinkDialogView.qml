import QtQuick
import Kivora.Ui

/// The address of a file with sub-titles, to be taken elsewhere: closes with true when it is to be copied.
AppDialog {
    id: view

    required property string name
    required property string url

    title: "字幕: " + name
    onAccepted: route.close(true)
    actions: [
        TextButton {
            text: "关闭"
            onClicked: view.route.close()
        },
        FilledButton {
            iconName: "content_copy"
            text: "复制"
            onClicked: view.route.close(true)
        }
    ]

    SurfaceCard {
        width: parent.width
        radius: 8
        padding: 12

        SelectableText {
            text: view.url
            font.pixelSize: 13
            wrapMode: Text.WrapAnywhere
        }
    }
}

import QtQuick
import Kivora.Ui

/// Asks how to name a whole list anew. Closes with {"format", "custom"}.
AppDialog {
    id: view

    property int format: 0

    title: "批量重命名"
    canAccept: format !== 3 || custom.text !== ""
    onAccepted: route.close({ format: format, custom: custom.text })
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        FilledButton {
            text: "重命名"
            enabled: view.canAccept
            onClicked: view.accepted()
        }
    ]

    Column {
        function choose(wanted: int): void {
            const option = formats.itemAt(wanted)
            option?.forceActiveFocus(Qt.TabFocusReason)
            option?.clicked()
        }

        width: parent.width
        Keys.onUpPressed: choose(view.format - 1)
        Keys.onDownPressed: choose(view.format + 1)

        Repeater {
            id: formats

            model: ["第1集、第2集…", "EP01、EP02…", "01、02…", "自定义前缀"]

            AppRadioButton {
                required property int index
                required property string modelData

                width: parent.width
                text: modelData
                focus: index === 0
                checked: view.format === index
                onClicked: view.format = index
            }
        }
    }
    AppTextField {
        id: custom

        width: parent.width
        visible: view.format === 3
        label: "前缀"
        placeholderText: "比如：花絮"
    }
}

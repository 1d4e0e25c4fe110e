import QtQuick
import Kivora.Ui

/// Asks a question that is answered with yes or no; opened with Notices::confirm.
AppDialog {
    id: dialog

    required property string message
    property string confirmLabel
    property string cancelLabel
    property bool isDestructive: false

    icon: isDestructive ? "warning_amber" : ""
    onAccepted: route.close(true)
    actions: [
        TextButton {
            text: dialog.cancelLabel || AppStrings.text("取消", "Cancel")
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: dialog.confirmLabel || AppStrings.text("确定", "OK")
            isDestructive: dialog.isDestructive
            onClicked: dialog.accepted()
        }
    ]

    AppText {
        width: parent.width
        visible: text
        text: dialog.message
        color: Theme.onSurfaceVariant
        lineHeight: 1.3
        wrapMode: Text.Wrap
    }
}

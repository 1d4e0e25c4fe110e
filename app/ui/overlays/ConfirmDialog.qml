import QtQuick
import Kivora.Ui

/// Asks a question that is answered with yes or no, or only says something; opened with Notices. Where there
/// is no way back, Enter stands on "cancel", and only the button itself confirms.
AppDialog {
    id: dialog

    required property string message
    property string confirmLabel
    property string cancelLabel
    property bool isDestructive: false
    property bool hasCancel: true

    readonly property string words: title || message

    canAccept: !isDestructive
    onAccepted: route.close(true)
    Component.onCompleted: if (isDestructive) cancelButton.forceActiveFocus(Qt.TabFocusReason)
    actions: [
        TextButton {
            id: cancelButton
            visible: dialog.hasCancel
            text: dialog.cancelLabel || AppStrings.textBeside(dialog.words, "取消", "Cancel")
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: dialog.confirmLabel || AppStrings.textBeside(dialog.words, "确定", "OK")
            isDestructive: dialog.isDestructive
            onClicked: dialog.accepted()
        }
    ]

    AppText {
        width: parent.width
        visible: text
        text: dialog.message
        color: Theme.onSurfaceVariant
        lineHeight: 1.4 * font.pixelSize
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
    }
}

import QtQuick
import Kivora.Ui

/// Asks for one line of text; opened with askForText.
AppDialog {
    id: dialog

    readonly property TextCheck check: route.arguments.check ?? null
    /// What is wrong with the text; shown once the person has changed it.
    readonly property string problem: check?.problem(field.text) ?? ""

    title: route.arguments.title
    canAccept: !problem
    onAccepted: route.close(field.text)
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: dialog.route.arguments.confirmLabel || AppStrings.text("确定", "OK")
            enabled: dialog.canAccept
            onClicked: dialog.accepted()
        }
    ]
    Component.onCompleted: field.selectAll()

    AppText {
        width: parent.width
        visible: text
        text: dialog.route.arguments.message ?? ""
        color: Theme.onSurfaceVariant
        lineHeight: 1.4 * font.pixelSize
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
    }
    AppTextField {
        id: field

        width: parent.width
        focus: true
        text: dialog.route.arguments.text
        label: dialog.route.arguments.label
        placeholderText: dialog.route.arguments.hint
        maximumLength: dialog.route.arguments.maximumLength
        errorText: text !== dialog.route.arguments.text ? dialog.problem : ""
    }
}

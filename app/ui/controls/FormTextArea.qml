import QtQuick
import Kivora.Ui

/// A FormTextField for several lines: FormTextArea { field: page.content; label: "内容" }
AppTextArea {
    id: root

    required property FormField field

    text: field.text
    errorText: AppStrings.text(field.problem.chinese, field.problem.english)
    onTextChanged: field.text = text

    Connections {
        target: root.field
        function onFocusWanted() { root.forceActiveFocus(Qt.ShortcutFocusReason) }
    }
}

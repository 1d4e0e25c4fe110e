import QtQuick
import Kivora.Ui

/// Shows a FormField, which holds the text and checks it: FormTextField { field: page.roomName; label: "房间名称" }
AppTextField {
    id: root

    required property FormField field
    /// Says what is wrong as soon as the field is left.
    property bool speaksEarly: false

    text: field.text
    errorText: AppStrings.text(field.problem.chinese, field.problem.english)
    onTextEdited: field.text = text
    onActiveFocusChanged: if (!activeFocus && speaksEarly) field.checkWhenLeft()

    Connections {
        target: root.field
        function onFocusWanted() {
            root.forceActiveFocus(Qt.ShortcutFocusReason)
            root.selectAll()
        }
    }
}

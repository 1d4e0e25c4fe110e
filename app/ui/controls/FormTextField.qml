import QtQuick
import Kivora.Ui

/// Shows a FormField, which holds the text and checks it: FormTextField { field: page.roomName; label: "房间名称" }
///
/// Enter goes on to `nextField`; the last one leaves it to the form.
AppTextField {
    id: root

    required property FormField field
    property Item nextField: null
    /// Says what is wrong as soon as the field is left.
    property bool speaksEarly: false

    function goOn(event: KeyEvent) {
        event.accepted = nextField !== null
        nextField?.forceActiveFocus(Qt.TabFocusReason)
    }

    text: field.text
    errorText: AppStrings.text(field.problem.chinese, field.problem.english)
    onTextEdited: field.text = text
    onActiveFocusChanged: if (!activeFocus && speaksEarly) field.checkWhenLeft()
    Keys.onReturnPressed: event => goOn(event)
    Keys.onEnterPressed: event => goOn(event)

    Connections {
        target: root.field
        function onFocusWanted() {
            root.forceActiveFocus(Qt.ShortcutFocusReason)
            root.selectAll()
        }
    }
}

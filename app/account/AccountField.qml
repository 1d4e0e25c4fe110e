import QtQuick
import Kivora.Account
import Kivora.Ui

/// A field of an account form. Enter goes on to `nextField`; the last one leaves it to the form.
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
            root.forceActiveFocus(Qt.OtherFocusReason)
            root.selectAll()
        }
    }
}

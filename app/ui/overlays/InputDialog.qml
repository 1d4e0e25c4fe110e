import QtQuick
import Kivora.Ui

/// Asks for one line of text; opened with askForText.
AppDialog {
    id: dialog

    required property string text
    required property int maximumLength
    property string message
    property string label
    property string hint
    property string confirmLabel
    property int characters
    property TextCheck check: null
    /// What is wrong with the text; shown once the person has changed it or wants to go on with it.
    readonly property string problem: check?.problem(field.text) ?? ""
    property bool wasTried: false

    onAccepted: {
        wasTried = true
        if (!problem)
            route.close(field.text)
    }
    actions: [
        TextButton {
            text: AppStrings.textBeside(dialog.title, "取消", "Cancel")
            onClicked: dialog.route.close()
        },
        FilledButton {
            text: dialog.confirmLabel || AppStrings.textBeside(dialog.title, "确定", "OK")
            onClicked: dialog.accepted()
        }
    ]
    Component.onCompleted: field.selectAll()

    AppText {
        width: parent.width
        visible: text
        text: dialog.message
        color: Theme.onSurfaceVariant
        lineHeight: 1.4 * font.pixelSize
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
    }
    AppTextField {
        id: field

        width: parent.width
        focus: true
        text: dialog.text
        label: dialog.label
        placeholderText: dialog.hint
        maximumLength: dialog.maximumLength
        characters: dialog.characters
        onTextEdited: FieldText.change(field, dialog.check?.corrected(text) ?? text)
        // A word that is still composed is not yet part of the text.
        errorText: preeditText === "" && (dialog.wasTried || text !== dialog.text) ? dialog.problem : ""
    }
}

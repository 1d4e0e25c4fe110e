import QtQuick
import QtQuick.Layouts
import Kivora.AdminSurveys
import Kivora.Ui

/// One of the options of a survey, as it is being written.
RowLayout {
    id: row

    required property SurveyEditorSheet editor
    required property int index
    required property string display
    required property bool canRemove

    signal removed
    /// Enter was pressed.
    signal finished

    function takeFocus(): void { field.forceActiveFocus(Qt.TabFocusReason) }

    spacing: 4

    AppTextField {
        id: field

        Layout.fillWidth: true
        hasOutline: true
        enabled: !row.editor.hasAnswers
        placeholderText: "选项 " + (row.index + 1)
        text: row.display
        onTextEdited: row.editor.writeOption(row.index, text)
        Keys.onReturnPressed: row.finished()
        Keys.onEnterPressed: row.finished()
    }
    IconButton {
        visible: !row.editor.hasAnswers
        enabled: row.canRemove
        iconName: "remove_circle_outline"
        text: "删除选项"
        onClicked: row.removed()
    }
}

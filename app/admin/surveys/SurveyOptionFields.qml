import QtQuick
import Kivora.AdminSurveys
import Kivora.Ui

/// What can be chosen in a survey. Enter goes on to the next option, and after the last one to a new one.
Column {
    id: list

    required property SurveyEditorSheet editor

    /// Where it says what is wrong.
    function placeOfProblem(): Item {
        forceLayout()
        return problem
    }
    function goTo(index: int): void { (rows.itemAt(index) as SurveyOptionRow)?.takeFocus() }
    function add(): void {
        editor.addOption()
        // Who gets the focus is scrolled into view, and has to have its place by then.
        forceLayout()
        goTo(rows.count - 1)
    }
    function goOn(row: SurveyOptionRow): void {
        if (row.index + 1 < rows.count)
            goTo(row.index + 1)
        else if (row.display.trim() !== "")
            add()
    }
    function remove(index: int): void {
        editor.removeOption(index)
        goTo(Math.min(index, rows.count - 1))
    }

    spacing: 8

    SectionTitle { width: parent.width; title: "选项" }
    Repeater {
        id: rows

        model: list.editor.options

        SurveyOptionRow {
            id: row

            width: list.width
            editor: list.editor
            canRemove: rows.count >= 2
            onRemoved: list.remove(index)
            onFinished: list.goOn(row)
        }
    }
    TextButton {
        visible: !list.editor.hasAnswers
        iconName: "add"
        text: "添加选项"
        onClicked: list.add()
    }
    ProblemLine {
        id: problem

        width: parent.width
        text: list.editor.problem
    }
}

import QtQuick
import QtQuick.Layouts
import Kivora.AdminSurveys
import Kivora.Core
import Kivora.Ui

/// Writes a survey. Closes with true once the service has taken it.
EditorSheet {
    id: view

    /// One without an id is new.
    required property listedSurvey survey

    title: editor.isNew ? "添加调查" : "编辑调查"
    confirmLabel: editor.isNew ? "添加" : "保存"
    isBusy: editor.isSending
    onAccepted: editor.save()

    SurveyEditorSheet {
        id: editor

        survey: view.survey
        onSaved: view.route.close(true)
        onProblemFound: view.reveal(options.placeOfProblem())
    }
    UnsentText {
        route: view.route
        place: "survey/" + view.survey.id
        isNew: editor.isNew
        form: editor
        onFound: view.holdsUnsent = true
    }
    FormTextField {
        id: title

        width: parent.width
        focus: true
        field: editor.title
        nextField: question
        label: "标题"
        placeholderText: "例如：用户体验调查"
    }
    AppTextArea {
        id: question

        width: parent.width
        minimumLines: 1
        maximumLines: 3
        label: "问题"
        placeholderText: "例如：您是如何了解到我们的应用的？"
        text: editor.question.text
        errorText: editor.question.problem.chinese
        onTextChanged: editor.question.text = text
    }
    Connections {
        target: editor.title
        function onFocusWanted(): void { view.reveal(title) }
    }
    Connections {
        target: editor.question
        function onFocusWanted(): void {
            view.reveal(question)
            question.forceActiveFocus()
        }
    }
    Column {
        width: parent.width
        spacing: 8

        SectionTitle {
            width: parent.width
            title: "题型"
            subtitle: editor.hasAnswers ? "已有回答，题型和选项不可修改" : ""
        }
        SegmentedChoiceBar {
            width: parent.width
            visible: !editor.hasAnswers
            options: ["text", "single", "multi", "rating"]
            selected: editor.type
            labelOf: value => editor.typeLabel(value)
            onChosen: value => editor.type = value
        }
        AppText {
            visible: editor.hasAnswers
            text: editor.typeLabel(editor.type)
            font.weight: Font.Bold
        }
    }
    SurveyOptionFields {
        id: options

        width: parent.width
        visible: editor.isChoice
        editor: editor
    }
    RowLayout {
        width: parent.width
        visible: editor.type === "multi"
        spacing: 12

        component LimitField: AppTextField {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            placeholderText: "0"
            helperText: "0 表示不限"
            maximumLength: 3
            isNumber: true
        }
        LimitField {
            label: "最少选择"
            text: editor.leastChoices
            nextField: most
            onTextEdited: editor.leastChoices = text
        }
        LimitField {
            id: most

            label: "最多选择"
            text: editor.mostChoices
            onTextEdited: editor.mostChoices = text
        }
    }
    Column {
        width: parent.width
        spacing: 8

        SectionTitle { width: parent.width; title: "结果可见性" }
        SegmentedChoiceBar {
            width: parent.width
            options: ["never", "after_vote", "always"]
            selected: editor.showResults
            labelOf: value => ({never: "不展示", after_vote: "投票后", always: "始终"})[value]
            onChosen: value => editor.showResults = value
        }
        AppText {
            width: parent.width
            text: ({
                never: "用户提交后也看不到票数",
                after_vote: "用户提交后才能看到票数",
                always: "用户提交前也能查看票数"
            })[editor.showResults]
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
    }
}

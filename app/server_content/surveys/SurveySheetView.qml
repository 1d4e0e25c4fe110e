import QtQuick
import Kivora.Core
import Kivora.Surveys
import Kivora.Ui

/// Draws a SurveySheet: one question, then how others have answered it. Closes with true once it is answered.
SheetFrame {
    id: view

    required property var survey

    heightFactor: 0.9
    Accessible.name: page.title

    SurveySheet {
        id: page

        survey: view.survey
        onCloseRequested: answer => view.route.close(answer)
    }

    head: [
        SheetHead { title: page.title },
        AppText {
            x: 24
            width: view.width - 48
            bottomPadding: 16
            visible: text !== ""
            text: page.question
            font: Theme.bodyLarge
            wrapMode: Text.Wrap
        }
    ]
    content: Loader {
        x: 24
        width: view.width - 48
        focus: true
        sourceComponent: page.results ? results
                       : page.input === SurveySheet.Text ? textInput
                       : page.input === SurveySheet.Rating ? stars : choices
    }
    foot: Item {
        width: view.width
        height: 72

        Row {
            anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
            spacing: 4

            TextButton {
                visible: page.results ? !page.isSubmitted : page.canSeeResults
                text: page.results ? "去投票" : "查看当前结果"
                enabled: !page.isSubmitting && !page.isSkipping
                isBusy: page.isLoadingResults
                onClicked: page.results ? page.backToQuestion() : page.showCurrentResults()
            }
            TextButton {
                visible: !page.results
                text: "跳过，不再显示"
                enabled: !page.isSubmitting
                isBusy: page.isSkipping
                onClicked: page.skip()
            }
            FilledButton {
                text: page.results ? "完成" : "提交"
                enabled: page.results ? true : !page.isSkipping && page.canSubmit
                isBusy: page.isSubmitting
                onClicked: page.results ? view.route.close(page.isSubmitted) : page.submit()
            }
        }
    }

    Component {
        id: results

        SurveyResultsView { results: page.results }
    }
    Component {
        id: textInput

        AppTextArea {
            focus: true
            minimumLines: 1
            maximumLines: 3
            placeholderText: "请输入您的回答"
            text: page.text
            onTextChanged: page.text = text
        }
    }
    Component {
        id: stars

        Item {
            // The ring around the one that has the focus would be cut off.
            implicitHeight: row.height + 8

            Row {
                id: row

                anchors.centerIn: parent

                Repeater {
                    model: 5

                    IconButton {
                        required property int index

                        focus: index === 0
                        size: 56
                        iconSize: 40
                        iconName: "star"
                        isOutlined: index >= page.rating
                        contentColor: isOutlined ? Theme.onSurfaceVariant : Theme.primary
                        text: `${index + 1} 分`
                        isExplainedBelow: true
                        onClicked: page.rating = index + 1
                    }
                }
            }
        }
    }
    Component {
        id: choices

        Column {
            topPadding: 4
            spacing: 4

            Repeater {
                model: page.options

                Loader {
                    id: row

                    required property int index
                    required property var modelData
                    readonly property bool isChosen: page.chosen.includes(modelData.id)

                    width: view.width - 48
                    focus: index === 0
                    sourceComponent: page.input === SurveySheet.Single ? radio : check

                    Component {
                        id: radio

                        AppRadioButton {
                            focus: true
                            text: row.modelData.label
                            checked: row.isChosen
                            onClicked: page.choose(row.modelData.id)
                        }
                    }
                    Component {
                        id: check

                        AppCheckBox {
                            focus: true
                            text: row.modelData.label
                            checked: row.isChosen
                            onClicked: page.choose(row.modelData.id)
                        }
                    }
                }
            }
            AppText {
                visible: text !== ""
                text: page.selectionHint
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }
    }
}

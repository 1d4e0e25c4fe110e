import QtQuick
import QtQuick.Layouts
import Kivora.AdminSurveys
import Kivora.Surveys
import Kivora.Ui

/// What users answered to one survey: the votes, then each answer.
AppPage {
    id: view

    required property string surveyId
    required property string surveyTitle

    title: "回答: " + surveyTitle

    SurveyAnswersPage {
        id: page
        surveyId: view.surveyId
    }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        bottomMargin: 24
        spacing: 12
        pages: page.answers
        emptyIcon: "question_answer"
        emptyTitle: "暂无回答"
        emptyMessage: "这份调查还没有人提交"
        header: Item {
            width: list.rowWidth
            height: 8 + (votes.visible ? votes.height + list.spacing : 0)

            SurfaceCard {
                id: votes

                y: 8
                width: parent.width
                visible: list.count > 0 && page.votes.length > 0

                Column {
                    spacing: 16

                    RowLayout {
                        width: parent.width

                        AppText {
                            Layout.fillWidth: true
                            text: "选项票数"
                            font.weight: Font.Bold
                            Accessible.role: Accessible.Heading
                        }
                        AppText {
                            text: page.voteTotal
                            color: Theme.onSurfaceVariant
                        }
                    }
                    SurveyVotes {
                        width: parent.width
                        votes: page.votes
                    }
                }
            }
        }
        delegate: SurveyAnswerCard {
            required property surveyAnswerRecord item

            width: list.rowWidth
            answer: item
        }

        StaysAtTop { target: list }
    }
}

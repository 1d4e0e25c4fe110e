/*
 * Registers the survey administration in its states: the list for the default user and for another
 * one, the editor for a new, a filled and an answered survey, and the answers page for three
 * surveys. Two helpers build the argument maps, so the keys are spelled in one place.
 */
#include "tests/shots/shots.h"

#include "app/admin/surveys/listed_survey.h"

namespace {

// With {} the key is still there and holds a default ListedSurvey, which is how the shot of a new
// survey is made.
QVariantMap editorOf(const ListedSurvey& survey) { return {{"survey", QVariant::fromValue(survey)}}; }

QVariantMap answersTo(const char* id, const char* title) {
    return {{"surveyId", id}, {"surveyTitle", title}};
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    ListedSurvey choice;
    choice.id = "2";
    choice.title = "帮我们选下一部";
    choice.question = "平时和谁一起看？";
    choice.type = "multi";
    choice.options = {"朋友", "家人", "恋人"};
    // Copied once choice is complete, so the two surveys differ only in the answer count.
    ListedSurvey answered = choice;
    answered.answerCount = 3;
    return {
        {.name = "admin-surveys", .page = "SurveyAdminPage"},
        {.name = "admin-surveys-refused", .page = "SurveyAdminPage", .user = "xiaoyu"},
        {.name = "admin-survey-new", .page = "SurveyEditorSheet", .arguments = editorOf({})},
        {.name = "admin-survey-edit", .page = "SurveyEditorSheet", .arguments = editorOf(choice)},
        {.name = "admin-survey-answered", .page = "SurveyEditorSheet", .arguments = editorOf(answered)},
        {.name = "admin-answers-votes",
         .page = "SurveyAnswersPage",
         .arguments = answersTo("1", "帮我们选下一部")},
        {.name = "admin-answers-rating", .page = "SurveyAnswersPage", .arguments = answersTo("3", "五秒钟")},
        {.name = "admin-answers-none",
         .page = "SurveyAnswersPage",
         .arguments = answersTo("2", "平时和谁一起看")},
    };
});

} // namespace

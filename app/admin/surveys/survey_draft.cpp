/*
 * Checks the options of a draft and builds the request body from it. Both look at the options
 * trimmed and without blank ones, so what was checked is what gets sent. Once a survey has
 * answers, its kind and options stay out of the body. Run the check first, because building the
 * body repeats none of it.
 */
#include "app/admin/surveys/survey_draft.h"

#include "app/admin/surveys/listed_survey.h"

namespace {

QStringList writtenOptions(const SurveyDraft& draft) {
    QStringList options;
    for (const QString& option : draft.options)
        if (const QString text = option.trimmed(); !text.isEmpty())
            options.append(text);
    return options;
}

} // namespace

QString problemWithOptions(const SurveyDraft& draft) {
    if (!isChoiceSurvey(draft.type))
        return {};
    QStringList options = writtenOptions(draft);
    // An answered draft is measured by its stored count, as its option list is not sent and may be
    // empty.
    const auto count = draft.hasAnswers ? draft.optionCount : options.size();
    if (!draft.hasAnswers && count < 2)
        return draft.type == "multi" ? QStringLiteral("多选题至少需要 2 个选项")
                                     : QStringLiteral("单选题至少需要 2 个选项");
    // "a" and " a" clash here, since both were trimmed to "a".
    if (!draft.hasAnswers && options.removeDuplicates() > 0)
        return QStringLiteral("选项不能重复");
    if (draft.type != "multi")
        return {};
    if (count < draft.leastChoices)
        return QStringLiteral("最少选择数不能超过选项数");
    if (draft.mostChoices > 0 && draft.mostChoices < draft.leastChoices)
        return QStringLiteral("最多选择数不能小于最少选择数");
    // A limit of 0 passes, as count is not negative.
    if (count < draft.mostChoices)
        return QStringLiteral("最多选择数不能超过选项数");
    return {};
}

Json surveyPayload(const SurveyDraft& draft, bool isNew) {
    Json payload{{"title", draft.title.trimmed()},
                 {"question", draft.question.trimmed()},
                 {"show_results", draft.showResults}};
    const bool isMulti = draft.type == "multi";
    const bool isChoice = isChoiceSurvey(draft.type);
    if (!draft.hasAnswers) {
        payload["question_type"] = draft.type;
        if (isChoice)
            payload["options"] = variantToJson(writtenOptions(draft));
    }
    // An answered multi survey may still change its limits; an answered single one sends none.
    if (isMulti || (isChoice && !draft.hasAnswers)) {
        payload["min_select"] = isMulti ? draft.leastChoices : 0;
        payload["max_select"] = isMulti ? draft.mostChoices : 0;
    }
    if (isNew)
        payload["active"] = true;
    return payload;
}

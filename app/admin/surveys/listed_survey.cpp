/*
 * Turns a survey's JSON record into the value that the administrators' list shows, and puts its
 * type into words. Missing fields get defaults here, while the texts for an empty title or
 * question are chosen on display, so title and question keep what the service sent.
 */
#include "app/admin/surveys/listed_survey.h"

#include "platform/text/text_form.h"

ListedSurvey readListedSurvey(const Json& record) {
    ListedSurvey survey;
    survey.id = textForm(valueAt(record, "id"));
    survey.title = textAt(record, "title");
    survey.question = textAt(record, "question");
    survey.type = textAt(record, "question_type", QStringLiteral("text"));
    for (const Json& option : listAt(record, "options"))
        survey.options.append(textForm(valueAt(option, "label")));
    // Taken from its own field, not counted from the options above, so the two may differ.
    survey.optionCount = int(intAt(record, "option_count"));
    survey.leastChoices = int(intAt(record, "min_select"));
    survey.mostChoices = int(intAt(record, "max_select"));
    survey.showResults = textAt(record, "show_results");
    survey.answerCount = int(intAt(record, "answer_count"));
    // Strict on purpose of type: a 1 or the text "true" does not make a survey active.
    survey.isActive = valueAt(record, "active") == Json(true);
    survey.createdAt = textAt(record, "created_at", QStringLiteral("未知"));
    return survey;
}

QStringList ListedSurvey::tags() const {
    QStringList tags{surveyTypeLabel(type)};
    // "single" with three options gives 单选 and 3 个选项; "rating" gives 评分 alone.
    if (isChoiceSurvey(type))
        tags.append(QStringLiteral("%1 个选项").arg(optionCount));
    return tags;
}

bool isChoiceSurvey(const QString& type) { return type == "single" || type == "multi"; }

QString surveyTypeLabel(const QString& type) {
    return type == "text"     ? QStringLiteral("文本")
           : type == "single" ? QStringLiteral("单选")
           : type == "multi"  ? QStringLiteral("多选")
           : type == "rating" ? QStringLiteral("评分")
                              : type;
}

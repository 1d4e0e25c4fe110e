/*
 * Turns a survey record into a Survey, decides when an answer to it is complete, builds the
 * request body and shapes results for drawing. These are plain functions without shared state. The
 * type found by readSurvey steers the others: it decides which part of a SurveyAnswer counts,
 * whether there is a hint and which field is sent.
 */
#include "app/server_content/surveys/survey.h"

#include "platform/text/text_form.h"

#include <cmath>

namespace {

Survey::Type typeOf(const Json& record) {
    // A record without a type is a text question; a type that is not in this list becomes unknown
    // instead.
    const QString type = textAt(record, "question_type", QStringLiteral("text"));
    return type == "text"     ? Survey::Type::text
           : type == "single" ? Survey::Type::single
           : type == "multi"  ? Survey::Type::multi
           : type == "rating" ? Survey::Type::rating
                              : Survey::Type::unknown;
}

} // namespace

Survey readSurvey(const Json& record) {
    // The id is kept as text, so 7 and "7" name the same survey. A negative limit becomes 0, which
    // the functions below read as no limit.
    Survey survey{.id = textForm(valueAt(record, "id")),
                  .title = textAt(record, "title", QStringLiteral("用户调查")),
                  .question = textAt(record, "question"),
                  .type = typeOf(record),
                  .minSelect = std::max(0, int(intAt(record, "min_select"))),
                  .maxSelect = std::max(0, int(intAt(record, "max_select")))};
    for (const Json& option : listAt(record, "options"))
        if (option.is_object())
            survey.options.append({int(intAt(option, "id")), textForm(valueAt(option, "label"))});
    // A text question never offers its results in advance, even when the record says "always".
    survey.showsResultsFirst =
        textAt(record, "show_results") == QLatin1String("always") && survey.type != Survey::Type::text;
    return survey;
}

QString selectionHint(const Survey& survey) {
    if (survey.type != Survey::Type::multi)
        return {};
    if (survey.minSelect > 0 && survey.maxSelect > 0)
        return QStringLiteral("请选择 %1–%2 项").arg(survey.minSelect).arg(survey.maxSelect);
    if (survey.minSelect > 0)
        return QStringLiteral("至少选择 %1 项").arg(survey.minSelect);
    return survey.maxSelect > 0 ? QStringLiteral("最多选择 %1 项").arg(survey.maxSelect)
                                : QStringLiteral("可多选");
}

bool isComplete(const Survey& survey, const SurveyAnswer& answer) {
    const auto chosen = answer.optionIds.size();
    switch (survey.type) {
    case Survey::Type::single:
        return chosen == 1;
    case Survey::Type::multi:
        // With both limits 0 an empty choice is complete too. With 2 and 3, one option is too few
        // and four are too many.
        return chosen >= survey.minSelect && (survey.maxSelect == 0 || chosen <= survey.maxSelect);
    case Survey::Type::rating:
        return answer.rating > 0;
    case Survey::Type::text:
    // Leaves the switch for the text check below, where blanks alone are no answer.
    case Survey::Type::unknown:
        break;
    }
    return !answer.text.trimmed().isEmpty();
}

Json answerBody(const Survey& survey, const SurveyAnswer& answer) {
    Json body{{"survey_id", survey.id}};
    if (survey.type == Survey::Type::text)
        body["answer"] = answer.text.trimmed();
    if (survey.type == Survey::Type::rating)
        body["rating"] = answer.rating;
    if (survey.type == Survey::Type::single || survey.type == Survey::Type::multi) {
        // Sorts a copy, as the answer is const: options chosen in the order 9, 1 are sent as
        // [1,9].
        QList<int> ids = answer.optionIds;
        std::sort(ids.begin(), ids.end());
        body["option_ids"] = std::vector<int>(ids.begin(), ids.end());
    }
    return body;
}

QVariantList surveyVotes(const Json& options) {
    QVariantList votes;
    for (const Json& option : options) {
        if (!option.is_object())
            continue;
        // A fraction despite its key: 0.6 reads "60%". Only the drawn share is clamped, so 1.2
        // would read "120%" beside a share of 1.
        const double share = numberAt(option, "percent");
        votes.append(QVariantMap{
            {"label", textForm(valueAt(option, "label"))},
            {"figures",
             QStringLiteral("%1 票 · %2%").arg(intAt(option, "count")).arg(std::lround(share * 100))},
            {"share", std::clamp(share, 0.0, 1.0)}});
    }
    return votes;
}

// Anything but an object gives an invalid QVariant, which SurveySheet takes as no results. An
// object always gives all four entries, whatever the type of the question.
QVariant surveyResults(const Json& record) {
    if (!record.is_object())
        return {};
    return QVariantMap{
        {"options", surveyVotes(listAt(record, "options"))},
        {"total", QStringLiteral("%1 票").arg(intAt(record, "total"))},
        {"average", QStringLiteral("平均 %1 分").arg(numberAt(record, "rating_avg"), 0, 'f', 1)},
        {"ratings", QStringLiteral("%1 人参与评分").arg(intAt(record, "rating_count"))}};
}

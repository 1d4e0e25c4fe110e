/*
 * Fills the editor from a survey, follows the person's changes and sends the result. Each edit of
 * the options or the kind clears the shown problem and emits changed(), which is what the bound
 * properties listen to. Saving goes through three gates in order: the two text fields, the
 * options, then the service. Only the last success emits saved(); each failure before it leaves
 * the input as it was.
 */
#include "app/admin/surveys/survey_editor_sheet.h"

#include "app/admin/surveys/survey_request.h"
#include "app/core/notices.h"

namespace {

FormField::Check needed(const QString& problem) {
    // The problem is captured by copy, because the check outlives the constructor's arguments.
    return [problem](const QString& text) {
        return text.trimmed().isEmpty() ? TextPair{problem, problem} : TextPair();
    };
}

// A value this editor does not know becomes the first of the list, such as "text" for a kind.
QString oneOf(const QString& value, const QStringList& known) {
    return known.contains(value) ? value : known.first();
}

// No limit shows as an empty field, which draft() reads back as 0.
QString limitText(int limit) { return limit > 0 ? QString::number(limit) : QString(); }

} // namespace

SurveyEditorSheet::SurveyEditorSheet()
    : title_(needed(QStringLiteral("请输入标题")))
    , question_(needed(QStringLiteral("请输入问题"))) {}

void SurveyEditorSheet::setSurvey(const ListedSurvey& survey) {
    survey_ = survey;
    title_.setText(survey.title);
    question_.setText(survey.question);
    type_ = oneOf(survey.type, {"text", "single", "multi", "rating"});
    options_.setStringList(survey.options);
    leastChoices_ = limitText(survey.leastChoices);
    mostChoices_ = limitText(survey.mostChoices);
    showResults_ = oneOf(survey.showResults, {"never", "after_vote", "always"});
    // Needs the new type and the new options in place, as it looks at both.
    offerOptions();
    emit changed();
}

void SurveyEditorSheet::offerOptions() {
    // Only a list without rows gets the two blank ones, so switching between kinds keeps what was
    // typed.
    if (isChoice() && options_.rowCount() == 0)
        options_.setStringList({QString(), QString()});
}

void SurveyEditorSheet::setType(const QString& type) {
    type_ = type;
    offerOptions();
    setProblem({});
}

void SurveyEditorSheet::setProblem(const QString& problem) {
    problem_ = problem;
    emit changed();
}

void SurveyEditorSheet::setOptionLines(const QString& lines) {
    // Splitting an empty text would give one blank row, and offerOptions() would then not add its
    // two.
    options_.setStringList(lines.isEmpty() ? QStringList() : lines.split('\n'));
    offerOptions();
    emit changed();
}

void SurveyEditorSheet::writeOption(int row, const QString& text) {
    options_.setData(options_.index(row), text);
    setProblem({});
}

void SurveyEditorSheet::addOption() {
    options_.insertRow(options_.rowCount());
    setProblem({});
}

void SurveyEditorSheet::removeOption(int row) {
    options_.removeRow(row);
    setProblem({});
}

SurveyDraft SurveyEditorSheet::draft() const {
    // toInt() gives 0 for text that is no number, which means no limit.
    return {.title = title_.text(),
            .question = question_.text(),
            .type = type_,
            .options = options_.stringList(),
            .leastChoices = leastChoices_.toInt(),
            .mostChoices = mostChoices_.toInt(),
            .showResults = showResults_,
            .hasAnswers = hasAnswers(),
            .optionCount = survey_.optionCount};
}

Task<> SurveyEditorSheet::upload() {
    // A second press while sending does nothing.
    if (isSending() || !FormField::checkAll({&title_, &question_}))
        co_return;
    const SurveyDraft written = draft();
    // Set even when empty, so that an earlier problem disappears.
    setProblem(problemWithOptions(written));
    if (!problem_.isEmpty())
        co_return emit problemFound();
    auto& notices = app<Notices>();
    try {
        const AdminRequest request{.path = isNew() ? QStringLiteral("/api/surveys") : surveyPath(survey_.id),
                                   .method = "POST",
                                   .body = surveyPayload(written, isNew()),
                                   .makesAnother = isNew()};
        // The refusal must be caught before Failure, its base, or its reason would be lost.
        co_await send(request);
    } catch (const AdminRefusal& refusal) {
        const QString failed = isNew() ? QStringLiteral("创建失败") : QStringLiteral("更新失败");
        co_return notices.showSnackBar(refusal.reason().isEmpty() ? failed : refusal.reason());
    } catch (const Failure& failure) {
        // The empty text is not reached, as refusals were handled above.
        co_return notices.showSnackBar(surveyProblem(failure, {}));
    }
    notices.showSnackBar(isNew() ? QStringLiteral("调查已添加") : QStringLiteral("调查已更新"));
    emit saved();
}

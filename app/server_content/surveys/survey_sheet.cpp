/*
 * Holds the person's answer to one survey, sends it or a dismissal, and puts results in place of
 * the question. Its three coroutines share the flags and results_: sending and skipping shut each
 * other out, but an answer may be sent while results are still loading. Bindings learn of new
 * state through changed(), and the sheet asks to be closed through closeRequested.
 */
#include "app/server_content/surveys/survey_sheet.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/server_content/surveys/survey_requests.h"
#include "app/server_content/surveys/surveys.h"

void SurveySheet::setSurvey(const QVariantMap& record) {
    record_ = record;
    survey_ = readSurvey(variantToJson(record));
    emit changed();
}

SurveySheet::Input SurveySheet::input() const {
    switch (survey_.type) {
    case Survey::Type::single:
        return Single;
    case Survey::Type::multi:
        return Multi;
    case Survey::Type::rating:
        return Rating;
    // An unknown type is answered with text, which is also what isComplete checks for it.
    default:
        return Text;
    }
}

QVariantList SurveySheet::options() const {
    QVariantList options;
    for (const Survey::Option& option : survey_.options)
        options.append(QVariantMap{{"id", option.id}, {"label", option.label}});
    return options;
}

void SurveySheet::setRating(int rating) {
    answer_.rating = rating;
    emit changed();
}

void SurveySheet::setText(const QString& text) {
    answer_.text = text;
    emit changed();
}

void SurveySheet::choose(int optionId) {
    // A single choice replaces the one before. Otherwise removeOne both tests and takes away: with
    // a limit of 2 and 9 and 1 chosen, 9 leaves just 1, while 4 is refused with a message.
    QList<int>& chosen = answer_.optionIds;
    if (survey_.type == Survey::Type::single)
        chosen = {optionId};
    else if (!chosen.removeOne(optionId)) {
        if (survey_.maxSelect > 0 && chosen.size() >= survey_.maxSelect)
            showMessage(QStringLiteral("最多选择 %1 项").arg(survey_.maxSelect));
        else
            chosen.append(optionId);
    }
    // Also when nothing came of it: the box shows what holds again.
    emit changed();
}

Task<> SurveySheet::sendAnswer() {
    if (!canSubmit() || isBusy())
        co_return;
    // Set before the request is awaited, so a second call in the meantime ends at the check above.
    isSubmitting_ = true;
    emit changed();
    Json results;
    try {
        results = co_await submitSurveyAnswer(app<AuthSession>(), answerBody(survey_, answer_));
    } catch (const Failure& failure) {
        isSubmitting_ = false;
        emit changed();
        co_return showMessage(failure.message());
    }
    // Results that were asked for earlier lack this answer.
    latestResults_.cancel();
    isLoadingResults_ = false;
    isSubmitting_ = false;
    isSubmitted_ = true;
    // surveyResults accepts any object, so a total of 0 is sorted out here; otherwise the sheet
    // would stay open on empty results.
    if (valueAt(results, "options").is_array() && intAt(results, "total") != 0)
        results_ = surveyResults(results);
    else
        results_.clear();
    emit changed();
    if (results_.isValid())
        co_return;
    showMessage(QStringLiteral("感谢您的反馈！"));
    emit closeRequested(true);
}

Task<> SurveySheet::skipForGood() {
    if (isBusy())
        co_return;
    isSkipping_ = true;
    emit changed();
    if (co_await dismissSurvey(app<AuthSession>(), survey_.id)) {
        if (const qint64 userId = app<AuthSession>().userId(); userId != 0)
            rememberDismissedSurvey(app<Preferences>(), userId, survey_.id);
        // An empty value is not true, so showActiveSurvey ends there. isSkipping_ stays set, which
        // blocks further sending while the sheet closes.
        emit closeRequested({});
        co_return;
    }
    isSkipping_ = false;
    emit changed();
    showMessage(QStringLiteral("操作失败，请稍后再试"));
}

Task<> SurveySheet::loadResults() {
    if (isBusy() || isLoadingResults_)
        co_return;
    isLoadingResults_ = true;
    emit changed();
    // Runs through latestResults_ so that sendAnswer can cancel it.
    const Json results = co_await latestResults_(fetchSurveyResults(app<AuthSession>(), survey_.id));
    isLoadingResults_ = false;
    results_ = surveyResults(results);
    emit changed();
    if (!results_.isValid())
        showMessage(QStringLiteral("结果暂不可见"));
}

void SurveySheet::backToQuestion() {
    results_.clear();
    emit changed();
}

void SurveySheet::showMessage(const QString& text) { app<Notices>().showSnackBar(text, 2000); }

/*
 * Offers one survey to QML as properties and calls. The view sets survey first, passes input on
 * through choose, rating and text, then calls submit, skip or showCurrentResults and waits for
 * closeRequested. Except for survey, the properties share the signal changed(), so a method that
 * alters any state behind them has to emit it.
 */
#pragma once

#include "app/core/screen.h"
#include "app/server_content/surveys/survey.h"
#include "platform/async/latest_run.h"

/// Asks one question of the service. Owned by its view, which closes with true once the person has answered.
class SurveySheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// As the service sent it.
    Q_PROPERTY(QVariantMap survey WRITE setSurvey READ record)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString question READ question NOTIFY changed)
    Q_PROPERTY(Input input READ input NOTIFY changed)
    /// Each with "id" and "label".
    Q_PROPERTY(QVariantList options READ options NOTIFY changed)
    Q_PROPERTY(QString selectionHint READ hint NOTIFY changed)
    Q_PROPERTY(QList<int> chosen READ chosen NOTIFY changed)
    Q_PROPERTY(int rating READ rating WRITE setRating NOTIFY changed)
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY changed)
    Q_PROPERTY(bool canSubmit READ canSubmit NOTIFY changed)
    Q_PROPERTY(bool canSeeResults READ canSeeResults NOTIFY changed)
    Q_PROPERTY(bool isSubmitting READ isSubmitting NOTIFY changed)
    Q_PROPERTY(bool isSkipping READ isSkipping NOTIFY changed)
    Q_PROPERTY(bool isLoadingResults READ isLoadingResults NOTIFY changed)
    Q_PROPERTY(bool isSubmitted READ isSubmitted NOTIFY changed)
    /// For SurveyResultsView; they stand in place of the question while there are any.
    Q_PROPERTY(QVariant results READ results NOTIFY changed)

public:
    // Capital first letters, because QML finds no enumerator that begins with a small one.
    enum Input { Text, Single, Multi, Rating };
    Q_ENUM(Input)

    void setSurvey(const QVariantMap& record);
    const QVariantMap& record() const { return record_; }
    const QString& title() const { return survey_.title; }
    const QString& question() const { return survey_.question; }
    Input input() const;
    QVariantList options() const;
    QString hint() const { return selectionHint(survey_); }
    const QList<int>& chosen() const { return answer_.optionIds; }
    int rating() const { return answer_.rating; }
    void setRating(int rating);
    const QString& text() const { return answer_.text; }
    void setText(const QString& text);
    // Worked out anew from the survey and the answer at each read; without changed() after a
    // change to either, a binding would keep the old value.
    bool canSubmit() const { return isComplete(survey_, answer_); }
    // Says only what the survey allows. Whether there are results to see shows once loadResults
    // has its reply.
    bool canSeeResults() const { return survey_.showsResultsFirst; }
    bool isSubmitting() const { return isSubmitting_; }
    bool isSkipping() const { return isSkipping_; }
    bool isLoadingResults() const { return isLoadingResults_; }
    bool isSubmitted() const { return isSubmitted_; }
    const QVariant& results() const { return results_; }

    /// Chooses an option, or takes one of several away again.
    Q_INVOKABLE void choose(int optionId);
    // The task is dropped here and in the two calls below, so the outcome shows only in the
    // properties, messages and signals.
    Q_INVOKABLE void submit() { sendAnswer(); }
    Q_INVOKABLE void skip() { skipForGood(); }
    Q_INVOKABLE void showCurrentResults() { loadResults(); }
    Q_INVOKABLE void backToQuestion();

signals:
    void changed();
    // Carries true after an answer and an empty value after a skip.
    void closeRequested(const QVariant& answer);

private:
    Task<> sendAnswer();
    Task<> skipForGood();
    Task<> loadResults();
    // Loading results does not count, so an answer can be sent meanwhile; loadResults checks its
    // own flag as well.
    bool isBusy() const { return isSubmitting_ || isSkipping_; }
    void showMessage(const QString& text);

    QVariantMap record_;
    Survey survey_;
    // Kept when sending fails and when results are shown, so the person finds the same choice
    // again.
    SurveyAnswer answer_;
    LatestRun latestResults_;
    // Invalid while the question is to be shown.
    QVariant results_;
    bool isSubmitting_ = false;
    bool isSkipping_ = false;
    bool isLoadingResults_ = false;
    bool isSubmitted_ = false;
};

/*
 * Keeps the answers to one survey as list rows, together with the votes that arrive in the same
 * reply. The view sets the survey's id before the list starts to load, since the loader builds its
 * request from it. Rows are plain values; the votes live in the page and are announced by one
 * signal.
 */
#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// What one user answered.
class SurveyAnswerRecord {
    Q_GADGET
    QML_VALUE_TYPE(surveyAnswerRecord)
    Q_PROPERTY(int number MEMBER number CONSTANT)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    Q_PROPERTY(QString text MEMBER text CONSTANT)
    /// 0 for none.
    Q_PROPERTY(int rating MEMBER rating CONSTANT)

public:
    /// Counted from 1.
    int number = 0;
    QString username, createdAt, text;
    int rating = 0;
};

/// The answers to one survey. Owned by its view.
class SurveyAnswersPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString surveyId MEMBER surveyId_)
    Q_PROPERTY(PagedListModel* answers READ answers CONSTANT)
    /// For SurveyVotes; empty for questions without options.
    Q_PROPERTY(QVariantList votes MEMBER votes_ NOTIFY votesChanged)
    Q_PROPERTY(QString voteTotal MEMBER voteTotal_ NOTIFY votesChanged)

public:
    PagedListModel* answers() { return &answers_; }

signals:
    void votesChanged();

private:
    // Replaces the votes after the whole reply was read, so a failed load leaves the earlier ones
    // standing.
    Task<PagedList<SurveyAnswerRecord>::Page> load();

    QString surveyId_;
    // The page number is ignored, as load() returns everything as one last page. The row number
    // serves as the key, so a key holds for one load and not beyond.
    PagedList<SurveyAnswerRecord> answers_{
        [this](int) { return load(); },
        [](const SurveyAnswerRecord& answer) { return QString::number(answer.number); }, this};
    LatestRun latest_;
    QVariantList votes_;
    QString voteTotal_;
};

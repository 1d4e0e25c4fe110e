#pragma once

#include "platform/text/json.h"

/// What an administrator is writing.
struct SurveyDraft {
    QString title, question;
    /// "text", "single", "multi" or "rating".
    QString type = QStringLiteral("text");
    /// As typed: with blanks around them, and empty ones.
    QStringList options;
    /// How many of several may be chosen; 0 for no limit.
    int leastChoices = 0, mostChoices = 0;
    /// "never", "after_vote" or "always".
    QString showResults = QStringLiteral("never");
    /// Kind and options of a survey that was answered can no longer change.
    bool hasAnswers = false;
    /// Of a survey that was answered.
    int optionCount = 0;
};

/// What is wrong with its options; empty when they may stand.
QString problemWithOptions(const SurveyDraft& draft);

/// As the service wants it.
Json surveyPayload(const SurveyDraft& draft, bool isNew);

#pragma once

#include "platform/text/json.h"

/// One question of the service to its users.
struct Survey {
    enum class Type { text, single, multi, rating, unknown };
    struct Option {
        int id = 0;
        QString label;
    };

    QString id;
    QString title;
    QString question;
    Type type = Type::text;
    QList<Option> options;
    /// How many options of several may be chosen; 0 for no limit.
    int minSelect = 0;
    int maxSelect = 0;
    /// Everybody may see the results before they answer.
    bool showsResultsFirst = false;
};

struct SurveyAnswer {
    QString text;
    QList<int> optionIds;
    /// 1 to 5; 0 for none yet.
    int rating = 0;
};

Survey readSurvey(const Json& record);

/// How many options to choose; empty for questions of another kind.
QString selectionHint(const Survey& survey);
bool isComplete(const Survey& survey, const SurveyAnswer& answer);
/// As the service wants it.
Json answerBody(const Survey& survey, const SurveyAnswer& answer);

/// What SurveyVotes draws: the votes for each option.
QVariantList surveyVotes(const Json& options);
/// What SurveyResultsView draws; null when there is nothing to show.
QVariant surveyResults(const Json& record);

#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// A survey as administrators see it.
class ListedSurvey {
    Q_GADGET
    QML_VALUE_TYPE(listedSurvey)
    Q_PROPERTY(QString title READ shownTitle CONSTANT)
    Q_PROPERTY(QString question READ shownQuestion CONSTANT)
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    Q_PROPERTY(bool isActive MEMBER isActive CONSTANT)
    /// What kind of question it is, and how many options it has.
    Q_PROPERTY(QStringList tags READ tags CONSTANT)
    Q_PROPERTY(QString id MEMBER id CONSTANT)

public:
    QString shownTitle() const { return title.isEmpty() ? QStringLiteral("无标题") : title; }
    QString shownQuestion() const { return question.isEmpty() ? QStringLiteral("无问题") : question; }
    QStringList tags() const;
    bool hasAnswers() const { return answerCount > 0; }

    QString id, title, question;
    /// "text", "single", "multi" or "rating"; one that is none of them stands as it came.
    QString type;
    QStringList options;
    int optionCount = 0, leastChoices = 0, mostChoices = 0;
    /// "never", "after_vote" or "always".
    QString showResults;
    int answerCount = 0;
    bool isActive = false;
    QString createdAt;
};

ListedSurvey readListedSurvey(const Json& record);

bool isChoiceSurvey(const QString& type);
/// "单选" for "single"; a type that nobody knows stands for itself.
QString surveyTypeLabel(const QString& type);

#pragma once

#include "platform/clock/clock.h"

#include <QQmlEngine>

/// How long ago something was, for lists: "刚刚", "3分钟前", "2天前", after so many days month/day. Empty for
/// a text that is no date.
QString formatTimeAgo(const QString& dateText, const QDateTime& now, int mostDays = 6);
/// When something was, as people say it: "今天 20:15", "昨天 …", a weekday, a date. A text that is no date is
/// given back as it is.
QString formatRelativeTime(const QString& dateText, const QDateTime& now);
/// The heading that lists put something under by its day: "今天", "昨天", "本周" for the five days before,
/// and "更早", also for a text that is no date.
QString dateSection(const QString& dateText, const QDateTime& now);

/// The same for QML, at the client's own time.
class TimeLabels : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit TimeLabels(const Clock& clock)
        : clock_(clock) {}
    static TimeLabels* create(QQmlEngine* engine, QJSEngine*);

    Q_INVOKABLE QString formatTimeAgo(const QString& dateText) const;
    Q_INVOKABLE QString formatRelativeTime(const QString& dateText) const;

private:
    const Clock& clock_;
};

#pragma once

#include "platform/clock/clock.h"

#include <QDate>
#include <QQmlEngine>

/// Days and months for QML, which has no type for a day of its own: they are texts such as "2026-03-06",
/// which also compare as days do.
class Calendar : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit Calendar(const Clock& clock)
        : clock_(clock) {}
    static Calendar* create(QQmlEngine* engine, QJSEngine*);

    Q_INVOKABLE QString today() const;
    /// The same day some months later, or the last one of a month that is too short for it.
    Q_INVOKABLE static QString addMonths(const QString& day, int months);
    Q_INVOKABLE static QString addDays(const QString& day, int days);
    /// The day as people read it in a language such as "zh_CN".
    Q_INVOKABLE static QString written(const QString& day, const QString& locale);
    /// The six weeks that show the day's month, each from Monday to Sunday.
    Q_INVOKABLE static QStringList weeksOfMonth(const QString& day);

private:
    const Clock& clock_;
};

/// Empty for no day.
QString dayText(QDate day);
QDate dayFromText(const QString& text);

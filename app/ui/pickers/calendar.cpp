/*
 * Converts between ISO day texts and QDate, does the arithmetic on QDate and hands texts back. An
 * invalid day becomes an empty text and the reverse, so it passes through the calculations as no
 * day.
 */
#include "app/ui/pickers/calendar.h"

#include "app/core/app_context.h"

#include <QLocale>

QString dayText(QDate day) { return day.toString(Qt::ISODate); }
QDate dayFromText(const QString& text) { return QDate::fromString(text, Qt::ISODate); }

Calendar* Calendar::create(QQmlEngine* engine, QJSEngine*) {
    return new Calendar(AppContext::of(*engine).get<Clock>());
}

QString Calendar::today() const { return dayText(clock_.now().date()); }

// One month after "2026-01-31" is "2026-02-28".
QString Calendar::addMonths(const QString& day, int months) {
    return dayText(dayFromText(day).addMonths(months));
}

QString Calendar::addDays(const QString& day, int days) { return dayText(dayFromText(day).addDays(days)); }

QString Calendar::written(const QString& day, const QString& locale) {
    const bool isChinese = locale.startsWith(QLatin1String("zh"));
    return QLocale(locale).toString(dayFromText(day), isChinese ? QStringLiteral("yyyy年M月d日 ddd")
                                                                : QStringLiteral("ddd, MMM d, yyyy"));
}

QStringList Calendar::weeksOfMonth(const QString& day) {
    const QDate shown = dayFromText(day);
    const QDate first(shown.year(), shown.month(), 1);
    QStringList days;
    // dayOfWeek() counts from Monday as 1, so index 0 falls on the Monday on or before the first.
    // For March 2026, which begins on a Sunday, the days run from "2026-02-23" to "2026-04-05".
    for (int index = 0; index < 42; ++index)
        days << dayText(first.addDays(index - first.dayOfWeek() + 1));
    return days;
}

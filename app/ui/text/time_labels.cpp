/*
 * Puts date texts into words by their distance from a given now. formatTimeAgo goes by elapsed
 * time, dateSection by calendar days and formatRelativeTime by both. The free functions read no
 * clock: the methods of TimeLabels hand them the time of theirs.
 */
#include "app/ui/text/time_labels.h"

#include "app/core/app_context.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

using namespace std::chrono;

QString formatTimeAgo(const QString& dateText, const QDateTime& now, int mostDays) {
    const std::optional<QDateTime> time = tryParseDateTime(dateText);
    if (!time)
        return {};
    const milliseconds age(time->msecsTo(now));
    // A time in the future has a negative age and ends here, too.
    if (age < 1min)
        return QStringLiteral("刚刚");
    if (age < 1h)
        return QStringLiteral("%1分钟前").arg(floor<minutes>(age).count());
    if (age < 24h)
        return QStringLiteral("%1小时前").arg(floor<hours>(age).count());
    // With mostDays at 6 the limit is 7 × 24 hours: 6 days and 23 hours still count as 6 days, 7
    // full days give month/day.
    if (age < (mostDays + 1) * 24h)
        return QStringLiteral("%1天前").arg(floor<days>(age).count());
    return QStringLiteral("%1/%2").arg(time->date().month()).arg(time->date().day());
}

QString formatRelativeTime(const QString& dateText, const QDateTime& now) {
    if (dateText.isEmpty())
        return {};
    const std::optional<QDateTime> parsed = tryParseDateTime(dateText);
    if (!parsed) {
        logLine(QStringLiteral("日期格式化错误: %1").arg(dateText));
        return dateText;
    }
    // Days are told apart by local dates: at UTC+8, 20:00 UTC already belongs to the next day.
    const QDateTime time = parsed->toLocalTime();
    const QString clockTime = time.toString(QStringLiteral("HH:mm"));
    const qint64 daysBack = time.date().daysTo(now.date());
    if (daysBack == 0)
        return QStringLiteral("今天 ") + clockTime;
    if (daysBack == 1)
        return QStringLiteral("昨天 ") + clockTime;
    // Elapsed time decides here, not the calendar: a weekday is shown until 7 full days have
    // passed.
    if (floor<days>(milliseconds(time.msecsTo(now))) > days(6))
        return time.toString(QStringLiteral("yyyy-MM-dd"));
    static const QString names = QStringLiteral("一二三四五六日");
    // dayOfWeek runs from 1 for Monday to 7 for Sunday, so Sunday takes index 6.
    return QStringLiteral("周%1 %2").arg(names.at(time.date().dayOfWeek() - 1)).arg(clockTime);
}

QString dateSection(const QString& dateText, const QDateTime& now) {
    const std::optional<QDateTime> time = tryParseDateTime(dateText);
    // An unreadable date counts as 7 days back, the first number that falls under the last
    // heading.
    const qint64 daysBack = time ? time->toLocalTime().date().daysTo(now.date()) : 7;
    if (daysBack < 1)
        return QStringLiteral("今天");
    if (daysBack == 1)
        return QStringLiteral("昨天");
    return daysBack < 7 ? QStringLiteral("本周") : QStringLiteral("更早");
}

TimeLabels* TimeLabels::create(QQmlEngine* engine, QJSEngine*) {
    return new TimeLabels(AppContext::of(*engine).get<Clock>());
}

QString TimeLabels::formatTimeAgo(const QString& dateText) const {
    // Without the leading colons the name would mean this method, which takes no time.
    return ::formatTimeAgo(dateText, clock_.now());
}

QString TimeLabels::formatRelativeTime(const QString& dateText) const {
    return ::formatRelativeTime(dateText, clock_.now());
}

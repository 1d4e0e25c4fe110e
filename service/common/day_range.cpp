/*
 * Reads a range of days from a request and turns it into bounds for queries over days or times.
 */
#include "service/common/day_range.h"

#include <QDateTime>

DayRange DayRange::in(const Request& request) {
    const auto day = [&request](const char* name) {
        return QDate::fromString(request.query.value(QLatin1String(name)), Qt::ISODate);
    };
    const DayRange range{day("start_date"), day("end_date")};
    // A missing or misspelt date is invalid too; a single day, with both dates equal, is a range.
    if (!range.first.isValid() || !range.last.isValid() || range.last < range.first)
        throw Refusal(422, QStringLiteral("日期范围无效"));
    return range;
}

// From local midnight of the first day up to that after the last, in the format of timeText. At
// UTC+8, 2026-03-01 alone runs from 2026-02-28T16:00:00.000Z to 2026-03-01T16:00:00.000Z.
QVariantList DayRange::times() const {
    const auto begin = [](QDate day) { return day.startOfDay().toUTC().toString(Qt::ISODateWithMs); };
    return {begin(first), begin(last.addDays(1))};
}

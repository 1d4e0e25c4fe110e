/*
 * Turns the service's timeline records into moments and gathers them by month. The first seven
 * characters of a date, such as "2024-03", serve both as the grouping key and as the source of the
 * section heading.
 */
#include "app/social/couple/couple_moment.h"

namespace {

constexpr qsizetype monthLength = 7;

CoupleMoment readMoment(const Json& record) {
    CoupleMoment moment{.id = intAt(record, "id"),
                        .isRecorded = textAt(record, "type") == "moment",
                        .photoUrl = textAt(record, "photo_url"),
                        .date = textAt(record, "date"),
                        .caption = textAt(record, "caption")};
    // Only a JSON true permits deleting; a missing or differently typed value does not.
    moment.canDelete = moment.isRecorded && moment.id != 0 && valueAt(record, "can_delete") == Json(true);
    return moment;
}

} // namespace

QString CoupleMoment::section() const { return monthLabel(date.left(monthLength)); }

QString CoupleMoment::key() const {
    const QString number = QString::number(id);
    // A recorded moment with an id has the bare number as its key, which CoupleMomentsPage relies
    // on to remove it. Others add their date, caption and picture, as the number alone may not
    // tell them apart.
    return isRecorded && id != 0 ? number : QStringList{number, date, caption, photoUrl}.join('\n');
}

QString monthLabel(const QString& monthKey) {
    const QStringList parts = monthKey.split('-');
    return parts.size() == 2 ? QStringLiteral("%1年%2月").arg(parts[0]).arg(parts[1].toInt()) : monthKey;
}

std::vector<CoupleMoment> groupByMonth(const Json& records) {
    QStringList months;
    std::vector<CoupleMoment> moments;
    for (const Json& record : records) {
        CoupleMoment moment = readMoment(record);
        if (moment.date.size() < monthLength)
            continue;
        if (const QString month = moment.date.left(monthLength); !months.contains(month))
            months.append(month);
        moments.push_back(std::move(moment));
    }
    // Sorts by the month's position in the list of months: 2024-03, 2024-01, 2024-03 give 0, 1, 0,
    // so both March entries come first. A stable sort keeps their order within the month.
    std::ranges::stable_sort(moments, {}, [&months](const CoupleMoment& moment) {
        return months.indexOf(moment.date.left(monthLength));
    });
    return moments;
}

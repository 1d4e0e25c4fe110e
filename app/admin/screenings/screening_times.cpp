/*
 * Keeps the three moments of a screening in order, in local time, and converts them from and to
 * the service's UTC texts. The array times_ follows the order of usualTimes and of the enum
 * Moment, so the three have to change together. setDay() moves the whole evening, while setTime()
 * works out the later dates again from the opening.
 */
#include "app/admin/screenings/screening_times.h"

#include "platform/text/date_text.h"

namespace {

const std::pair<const char*, QTime> usualTimes[] = {
    {"open_at", {19, 45}}, {"start_at", {20, 0}}, {"end_at", {22, 0}}};

} // namespace

ScreeningTimes::ScreeningTimes(const Json& record, QDate today) {
    for (size_t moment = 0; const auto& [key, usual] : usualTimes) {
        const auto time = tryParseDateTime(textAt(record, key));
        // A text that cannot be parsed is treated like a missing one and gets the usual time on
        // the given day.
        times_[moment++] = time ? time->toLocalTime() : QDateTime(today, usual);
    }
}

Json ScreeningTimes::record() const {
    Json record;
    for (size_t moment = 0; const auto& [key, usual] : usualTimes)
        record[key] = times_[moment++].toUTC().toString(Qt::ISODate);
    return record;
}

QString ScreeningTimes::text(Moment moment) const {
    const QDateTime& time = at(moment);
    // Counted in calendar days from the opening, not in hours: 19:45 to 00:30 is one day.
    const qint64 days = day().daysTo(time.date());
    return time.toString(days == 0   ? QStringLiteral("HH:mm")
                         : days == 1 ? QStringLiteral("次日 HH:mm")
                                     : QStringLiteral("M月d日 HH:mm"));
}

void ScreeningTimes::setDay(QDate day) {
    const qint64 days = this->day().daysTo(day);
    // One shift for all three keeps the gaps: moving the opening from 6 to 8 March takes an end at
    // 00:30 on 7 March to 9 March.
    for (QDateTime& time : times_)
        time = time.addDays(days);
}

void ScreeningTimes::setTime(Moment moment, QTime time) {
    times_[moment].setTime(time);
    for (const Moment next : {Starts, Ends}) {
        const QDateTime& before = times_[next - 1];
        QDateTime& mine = times_[next];
        // Starts from the date of the moment before, so an end moved from 00:30 back to 22:00 also
        // returns to the first day. With a start at 20:00, an end at 00:30 is not later on that
        // date and moves one day on.
        mine.setDate(before.date());
        // The film may start as the doors open, but it takes a while.
        if (next == Starts ? mine < before : mine <= before)
            mine = mine.addDays(1);
    }
}

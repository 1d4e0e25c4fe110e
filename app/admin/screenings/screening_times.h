#pragma once

#include "platform/text/json.h"

#include <QDateTime>

#include <array>

/// When the doors open, when the film starts and when it is over, in local time. Each comes less than a day
/// after the one before, so a person only chooses the first day: what ends at 00:30 ends on the next.
class ScreeningTimes {
public:
    enum Moment { Opens, Starts, Ends };

    ScreeningTimes() = default;
    /// What the record lacks is that evening's usual time.
    ScreeningTimes(const Json& record, QDate today);
    /// As the service wants them: "open_at", "start_at" and "end_at".
    Json record() const;

    const QDateTime& at(Moment moment) const { return times_[moment]; }
    QDate day() const { return times_[Opens].date(); }
    /// "20:00", and "次日 00:30" for the day after the first.
    QString text(Moment moment) const;

    void setDay(QDate day);
    void setTime(Moment moment, QTime time);

private:
    std::array<QDateTime, 3> times_;
};

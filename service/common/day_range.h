#pragma once

#include "service/common/message.h"

#include <QDate>

/// Days of the calendar, both ends included.
struct DayRange {
    QDate first;
    QDate last;

    /// What a request names as "start_date" and "end_date"; 422 when that is no range.
    static DayRange in(const Request& request);

    /// The days themselves, for `day BETWEEN ? AND ?`.
    QVariantList days() const { return {first.toString(Qt::ISODate), last.toString(Qt::ISODate)}; }
    /// The same for records that keep a time: `created_at >= ? AND created_at < ?`.
    QVariantList times() const;
};

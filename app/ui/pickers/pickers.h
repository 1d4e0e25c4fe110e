#pragma once

#include "app/core/navigator.h"

#include <QDate>
#include <QStringList>
#include <QTime>

/// Asks for a time of day ("TimePickerDialog"); none when dismissed. The help text stands over the dial.
Task<std::optional<QTime>> showTimePickerDialog(Navigator& navigator, QTime initial, QString helpText = {});

/// Days between which a person may choose; an invalid one sets no limit.
struct DayLimits {
    QDate earliest;
    QDate latest;
};

/// Asks for a day ("DatePickerDialog"); none when dismissed.
Task<std::optional<QDate>> showDatePickerDialog(Navigator& navigator, QDate initial, DayLimits limits = {},
                                                QString helpText = {});

struct DayRange {
    QDate first;
    QDate last;
    bool operator==(const DayRange&) const = default;
};

/// Asks for a first and a last day ("DateRangePickerDialog"), which may be the same; none when dismissed.
Task<std::optional<DayRange>> showDateRangePickerDialog(Navigator& navigator, DayRange initial,
                                                        DayLimits limits = {}, QString helpText = {});

/// Lets the person open a file, in the system's own dialog; its path, or none. Filters: "图片 (*.png *.jpg)".
Task<std::optional<QString>> pickFile(Navigator& navigator, QString title, QStringList nameFilters, QString folder);

#pragma once

#include <QDateTime>

#include <chrono>
#include <optional>

/// Reads an ISO 8601 date with or without a time: in UTC when the text names a zone, else local. None
/// for anything else. Digits below the millisecond are dropped, so a record that is written back keeps
/// its text.
std::optional<QDateTime> tryParseDateTime(const QString& text);

/// Reads "Fri, 06 Mar 2026 20:00:00 GMT", as web servers write times; invalid for anything else.
QDateTime timeInHeader(QString text);

/// The time in the form in which the client writes it, "2026-03-06T20:00:00.000", so that texts sort by time;
/// empty when there is none. Thousands of them take no time, while parsing asks the system for the time zone
/// each time.
QString sortableTime(const QString& text);

/// "2026-03-06 20:00", without a conversion to local time; empty when it names none.
QString writtenMinute(const QString& text);

/// Whether a copy of that time still serves. One from the future was kept before the clock was set right.
bool isRecent(const QDateTime& savedAt, const QDateTime& now, std::chrono::milliseconds freshness);

/// "2026-03-06 20:00:05.120" in local time, and with microseconds when the text has some; empty when it is no
/// time.
QString preciseLocalTime(const QString& text);

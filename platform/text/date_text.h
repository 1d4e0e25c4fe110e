#pragma once

#include <QDateTime>

#include <optional>

/// Reads an ISO 8601 date with or without a time: in UTC when the text names a zone, else local. None
/// for anything else. Digits below the millisecond are dropped, so a record that is written back keeps
/// its text.
std::optional<QDateTime> tryParseDateTime(const QString& text);

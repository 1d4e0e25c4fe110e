#pragma once

#include "platform/text/json.h"

/// What the dashboard of the operations shows of the service's answer, in its order.

/// The tiles at the top: each with "label", "value" and "icon".
QVariantList summaryMetrics(const Json& dashboard);

/// The cards below: each with "title", "icon" and "emptyText". "groups" are lists of "rows" ("title",
/// "subtitle", "value"), some with a "heading"; there are none when nothing was counted. Some cards begin
/// with a chart: the Trend in "trend", or how often each source was read, in "sources".
QVariantList dashboardSections(const Json& dashboard);

/// A member as it arrived, a number with its digits.
QString writtenAt(const Json& record, const char* key, const QString& fallback = {});

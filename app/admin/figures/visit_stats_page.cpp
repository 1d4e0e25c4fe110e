/*
 * Adds up visit records by day and lists the visitors of the last day asked for. take() first lets
 * sumVisits() check and add the whole answer, and changes the page after that, so an unreadable
 * record leaves the old figures standing. The last day of the range serves as today throughout.
 */
#include "app/admin/figures/visit_stats_page.h"

#include "app/admin/console/admin_request.h"
#include "app/admin/figures/dashboard_figures.h"
#include "app/ui/pickers/calendar.h"

namespace {

const QString unknown = QStringLiteral("未知");

QVariantMap visitorOf(const Json& record) {
    const auto detail = [&record](const char* icon, const char* label, const char* key) {
        return QVariantMap{{"icon", icon}, {"label", label}, {"value", writtenAt(record, key, unknown)}};
    };
    // The last access counts first, then the access time, then the text for unknown.
    const QString lastVisit =
        writtenAt(record, "last_access_time", writtenAt(record, "access_time", unknown));
    return {{"name", writtenAt(record, "username", QStringLiteral("未知用户"))},
            {"lastVisit", QStringLiteral("最后访问 ") + lastVisit},
            {"amount", writtenAt(record, "access_count") + QStringLiteral(" 次")},
            {"details", QVariantList{detail("phone_android", "设备信息", "device_info"),
                                     detail("system_update", "系统版本", "os_version"),
                                     detail("fingerprint", "设备ID", "device_id"),
                                     detail("info", "APP版本", "app_version")}}};
}

} // namespace

VisitSums sumVisits(const Json& records, QDate today) {
    VisitSums sums;
    // Each day of the week gets an entry up front, so one without visits still appears with 0.
    for (int daysAgo = 0; daysAgo < 7; ++daysAgo)
        sums.days.push_back({dayText(today.addDays(-daysAgo))});
    for (const Json& record : requiredList(records)) {
        const Json& count = valueAt(record, "access_count");
        const QString date = textAt(record, "access_date");
        if (date.isEmpty() || !count.is_number_integer())
            throw UnreadableReply();
        auto day = std::ranges::find(sums.days, date, &VisitSums::Day::date);
        // Other days go to the end, which keeps today in front for the line after the loop. The
        // iterator is taken anew because inserting may move the entries.
        if (day == sums.days.end())
            day = sums.days.insert(day, {date});
        day->count += count.get<qint64>();
        sums.total += count.get<qint64>();
    }
    sums.today = sums.days.front().count;
    return sums;
}

QString dayLabel(const QString& day, QDate today) {
    // Text that is no day gives an invalid date, which equals neither today nor yesterday and so
    // reaches the last line.
    const QDate date = dayFromText(day);
    if (date == today)
        return QStringLiteral("今天");
    if (date == today.addDays(-1))
        return QStringLiteral("昨天");
    return date.isValid() ? date.toString(QStringLiteral("M月d日")) : day;
}

void VisitStatsPage::take(const Json& reply, const DayRange& days) {
    const VisitSums sums = sumVisits(reply, days.last);
    todayCount_ = sums.today;
    weekCount_ = sums.total;
    days_.clear();
    // Prepending turns the order round, from today first to oldest first. Shares are parts of the
    // total: 7 of 13 visits give about 0.54.
    for (const VisitSums::Day& day : sums.days)
        days_.prepend(QVariantMap{{"label", dayLabel(day.date, days.last)},
                                  {"amount", QString::number(day.count) + QStringLiteral(" 次")},
                                  {"share", sums.total < 1 ? 0 : double(day.count) / double(sums.total)}});
    visitors_.clear();
    // One row for each record of the day, not for each user. The loop can rely on a list, since
    // sumVisits() has required one.
    for (const Json& record : reply)
        if (textAt(record, "access_date") == dayText(days.last))
            visitors_.append(visitorOf(record));
}

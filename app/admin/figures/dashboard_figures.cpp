/*
 * Turns the JSON of the dashboard into lists and maps that a page can show. dashboardSections
 * picks the lists out of the reply and hands them to one function per section, which makes a row
 * of each record, gathers the rows in groups and adds a title, an icon and a text for the empty
 * case. Two sections also carry a Trend, and one carries bars. summaryMetrics does the same for
 * the single figures of the summary. Both rest on writtenAt, which puts a fallback where a record
 * has no text, and nothing is kept between calls.
 */
#include "app/admin/figures/dashboard_figures.h"

#include "app/admin/figures/trend.h"
#include "platform/text/text_form.h"

#include <cmath>

namespace {

// Limits the rows as well as the chart, so that both cover the same days.
constexpr size_t daysShown = 14;
const QString dot = QStringLiteral(" · ");

// A figure without a text is shown as "0" rather than left blank.
QString figureAt(const Json& record, const char* key) { return writtenAt(record, key, "0"); }

/// The first ones of a list, each turned into what a page shows of it.
template <class Shown> QVariantList listOf(const Json& records, Shown shown, size_t most = SIZE_MAX) {
    QVariantList list;
    for (const Json& record : records) {
        // Tested before the append: with a limit of 14 the loop ends at the 15th record. The
        // default limit takes the whole list.
        if (size_t(list.size()) == most)
            break;
        list.append(shown(record));
    }
    return list;
}

QVariantMap row(const QString& title, const QString& subtitle, const QString& value = {}) {
    return {{"title", title}, {"subtitle", subtitle}, {"value", value}};
}

/// Empty lists leave no group behind.
void addGroup(QVariantList& groups, const QVariantList& rows, const QString& heading = {}) {
    if (!rows.isEmpty())
        groups.append(QVariantMap{{"heading", heading}, {"rows", rows}});
}

// The text for the empty case always goes along, whether or not there are groups.
QVariantMap section(const char* title, const char* icon, const char* emptyText, const QVariantList& groups) {
    return {{"title", title}, {"icon", icon}, {"emptyText", emptyText}, {"groups", groups}};
}

/// The days come newest first and are drawn from the oldest on.
QVariantMap withTrend(QVariantMap section, const Json& days, const char* barKey, Trend trend) {
    // Of 20 days it takes days[13] down to days[0], leaving out the 6 oldest. The index runs one
    // ahead because an unsigned number cannot go below zero to end the loop.
    for (size_t index = std::min(days.size(), daysShown); index > 0; --index) {
        const Json& day = days[index - 1];
        // The line always shows the active users; only the bars differ between the charts.
        trend.days.push_back({textAt(day, "date"), numberAt(day, "active_users"), numberAt(day, barKey)});
    }
    // Without days the section has no "trend" at all, rather than an empty one.
    if (!trend.days.empty())
        section["trend"] = QVariant::fromValue(trend);
    return section;
}

QVariantMap audienceSection(const Json& days) {
    const auto shown = [](const Json& day) {
        return row(textAt(day, "date"),
                   QStringLiteral("DAU %1 · IP %2 · 设备 %3")
                       .arg(figureAt(day, "active_users"), figureAt(day, "unique_ips"),
                            figureAt(day, "unique_devices")),
                   figureAt(day, "accesses") + QStringLiteral(" 次"));
    };
    QVariantList groups;
    // The rows keep the order of the reply, newest first, while the chart below them runs the
    // other way.
    addGroup(groups, listOf(days, shown, daysShown));
    return withTrend(
        section("用户活跃趋势", "groups_2", "暂无用户活跃数据", groups), days, "unique_ips",
        {.lineLabel = QStringLiteral("DAU"),
         .barLabel = QStringLiteral("活跃 IP"),
         .description = QStringLiteral("用户活跃趋势图，折线表示每日活跃用户，柱状表示每日活跃 IP")});
}

QVariantMap clientsSection(const Json& platforms, const Json& versions) {
    const auto named = [](const char* key, const char* nameless) {
        // Copies both pointers, because the lambda outlives the call of named() that makes it.
        return [=](const Json& client) {
            return row(writtenAt(client, key, nameless),
                       QStringLiteral("累计访问 %1 次").arg(figureAt(client, "accesses")),
                       figureAt(client, "users") + QStringLiteral(" 人"));
        };
    };
    QVariantList groups;
    // Each list has its own limit and heading. If one is empty its heading goes too, and the
    // section counts as empty only when both are.
    addGroup(groups, listOf(platforms, named("platform", "Unknown"), 8), QStringLiteral("平台"));
    addGroup(groups, listOf(versions, named("app_version", "unknown"), 10), QStringLiteral("App 版本"));
    return section("客户端分布", "devices_other", "暂无客户端数据", groups);
}

QVariantMap roomsSection(const Json& days) {
    const auto shown = [](const Json& day) {
        return row(textAt(day, "date"), QStringLiteral("房间 %1 · 消息 %2 · 活跃 %3")
                                            .arg(figureAt(day, "rooms_created"), figureAt(day, "messages"),
                                                 figureAt(day, "active_users")));
    };
    QVariantList groups;
    addGroup(groups, listOf(days, shown, daysShown));
    return withTrend(section("房间活跃趋势", "timeline", "暂无活跃数据", groups), days, "rooms_created",
                     {.lineLabel = QStringLiteral("活跃用户"),
                      .barLabel = QStringLiteral("新建房间"),
                      .description = QStringLiteral("房间活跃趋势图，折线表示活跃用户，柱状表示新建房间")});
}

QVariantMap parsingSection(const Json& sources, const Json& onlySearched) {
    const auto bar = [](const Json& source) {
        // Keeps the share of the bar between 0 and 1 even when the service sends a rate outside 0
        // to 100.
        const double rate = std::clamp(numberAt(source, "success_rate"), 0.0, 100.0);
        // Whether it is good depends on the rate before rounding: 79.6 is written as "80%" but is
        // not good, with a share of 0.796. The total is written in full, as the default format
        // would turn large numbers into powers of ten.
        return QVariantMap{{"name", writtenAt(source, "source", "unknown")},
                           {"share", rate / 100},
                           {"isGood", rate >= 80},
                           {"value", QStringLiteral("%1% · %2")
                                         .arg(std::round(rate))
                                         .arg(std::trunc(numberAt(source, "total")), 0, 'f', 0)}};
    };
    // Unlike the bar, the row writes the rate as it came, neither clamped nor rounded.
    const auto shown = [](const Json& source) {
        return row(
            writtenAt(source, "source", "unknown"),
            QStringLiteral("成功 %1 · 失败 %2 · 总计 %3")
                .arg(figureAt(source, "success"), figureAt(source, "failed"), figureAt(source, "total")),
            figureAt(source, "success_rate") + u'%');
    };
    const auto withoutResult = [](const Json& source) {
        return row(writtenAt(source, "source", "unknown"),
                   QStringLiteral("已有搜索请求，尚未记录成功/失败结果"), figureAt(source, "total"));
    };
    QVariantList groups;
    // Sources that were only searched stand in while no source has a result. As soon as there is
    // one, they are not listed.
    addGroup(groups, sources.empty() ? listOf(onlySearched, withoutResult) : listOf(sources, shown));
    // The variable hides the function of the same name already in its own initialiser, hence the
    // "::".
    QVariantMap section = ::section("解析源成功率", "manage_search", "暂无解析源事件", groups);
    // At most 8 bars, although the rows above list every source. The key is there even when the
    // list is empty.
    section["sources"] = listOf(sources, bar, 8);
    return section;
}

QVariantMap failuresSection(const Json& failures) {
    const auto shown = [](const Json& failure) {
        // The source and the message have words to stand in for them, so a failure that lacks both
        // still makes a readable row.
        return row(writtenAt(failure, "event_type") + dot + writtenAt(failure, "source", "unknown"),
                   writtenAt(failure, "message", QStringLiteral("无错误信息")), figureAt(failure, "count"));
    };
    QVariantList groups;
    addGroup(groups, listOf(failures, shown));
    return section("播放失败与 WebSocket 异常", "warning_amber", "暂无异常事件", groups);
}

QVariantMap eventsSection(const Json& events) {
    const auto shown = [](const Json& event) {
        const QString room = writtenAt(event, "room_code");
        // An absent room stays an empty text instead of becoming a prefix without a number, so
        // that the next step can drop it.
        QStringList details{writtenAt(event, "source"),
                            room.isEmpty() ? room : QStringLiteral("房间 ") + room,
                            writtenAt(event, "message")};
        // Keeps join() from writing dots around nothing: a source "a" and a message "b" without a
        // room give "a · b".
        details.removeAll(QString());
        const QString user = writtenAt(event, "user_id");
        // Without a user the value stays empty, rather than a lone "#".
        return row(QStringList{writtenAt(event, "event_type"), writtenAt(event, "status"),
                               writtenAt(event, "created_at")}
                       .join(dot),
                   details.join(dot), user.isEmpty() ? user : u'#' + user);
    };
    QVariantList groups;
    addGroup(groups, listOf(events, shown, 20));
    return section("最近事件", "receipt_long", "暂无事件", groups);
}

} // namespace

// The fallback also replaces a text that is there but empty, not just a missing key.
QString writtenAt(const Json& record, const char* key, const QString& fallback) {
    const QString text = textForm(valueAt(record, key));
    return text.isEmpty() ? fallback : text;
}

QVariantList summaryMetrics(const Json& dashboard) {
    enum Kind { Number, Percent, Retention };
    static const struct {
        const char *label, *key, *icon;
        // Entries of the table that name no kind are plain numbers.
        Kind kind = Number;
    } metrics[] = {{"DAU", "dau", "today"},
                   {"WAU", "wau", "date_range"},
                   {"MAU", "mau", "calendar_month"},
                   {"DAU / MAU", "dau_mau_rate", "speed", Percent},
                   {"活跃 IP", "unique_ips", "language"},
                   {"活跃设备", "unique_devices", "devices"},
                   {"今日访问", "accesses", "touch_app"},
                   {"区间活跃", "active_users", "people"},
                   {"新增用户", "new_users", "person_add_alt"},
                   {"新建房间", "rooms_created", "meeting_room"},
                   {"聊天消息", "chat_messages", "chat_bubble"},
                   {"次日留存", "next_day", "repeat", Retention},
                   {"3日留存", "day_3", "repeat", Retention},
                   {"7日内留存", "within_7_days", "repeat", Retention},
                   {"30日内留存", "within_30_days", "repeat", Retention},
                   {"播放失败", "playback_failures", "error_outline"},
                   {"WS异常", "websocket_errors", "wifi_off"}};
    const Json& summary = objectAt(dashboard, "summary");
    QVariantList shown;
    for (const auto& metric : metrics) {
        // For a Retention metric this is only a placeholder, replaced below, as those figures lie
        // one level deeper.
        QString value = figureAt(summary, metric.key);
        if (metric.kind == Percent)
            value += u'%';
        if (metric.kind == Retention) {
            const Json& group = objectAt(objectAt(summary, "retention"), metric.key);
            // A group without users has no rate, and "0%" would read as if nobody had come back.
            value = numberAt(group, "cohort_users") == 0 ? QStringLiteral("无样本")
                                                         : figureAt(group, "rate") + u'%';
        }
        shown.append(QVariantMap{{"label", metric.label}, {"value", value}, {"icon", metric.icon}});
    }
    return shown;
}

QVariantList dashboardSections(const Json& dashboard) {
    // The return type is spelled out because the lambda would otherwise return a copy of each
    // list.
    const auto list = [&dashboard](const char* name) -> const Json& { return listAt(dashboard, name); };
    // The sections appear in this order. Each of them is always present, and one without records
    // has no groups.
    return {audienceSection(list("audience_daily")),
            clientsSection(list("platforms"), list("app_versions")),
            roomsSection(list("daily_activity")),
            parsingSection(list("parse_sources"), list("search_sources_without_result_events")),
            failuresSection(list("failures")),
            eventsSection(list("recent_events"))};
}

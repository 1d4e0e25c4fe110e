/*
 * Works out the figures of the administration with SQL at each request and keeps no results. A
 * range of days is used in two forms: times() for columns that hold a moment, with the end
 * excluded, and days() for columns that hold a date, with both ends included; the values must
 * follow the order of the placeholders. Lists by day that feed the charts of observability pass
 * through withoutGaps. The index on room_messages is made here but the table is not, so that table
 * must exist before the constructor runs.
 */
#include "service/content/figures.h"

#include "service/accounts/admin_routes.h"

#include <cmath>

namespace {

/// With one decimal.
double percent(double part, double whole) { return whole > 0 ? std::round(1000 * part / whole) / 10 : 0; }

// A day that lacks the member adds 0.
int sumOf(const QJsonArray& days, const char* name) {
    int sum = 0;
    for (const QJsonValue& day : days)
        sum += day[QLatin1String(name)].toInt();
    return sum;
}

/// Days come newest first, and those on which nothing happened have no record: here they get one, so that a
/// chart has no gap. The range's days before the first record stay out.
QJsonArray withoutGaps(const QJsonArray& records, QDate day) {
    QJsonArray days;
    for (const QJsonValue& record : records) {
        // ISO dates sort as text in the order of time, so comparing strings is enough. With day on
        // May 10 and records for the 10th and 7th, the loop adds the 9th and 8th before it reaches
        // the 7th. No records at all give an empty list.
        for (; day.toString(Qt::ISODate) > record["date"].toString(); day = day.addDays(-1)) {
            // Copied from the neighbouring record so that a quiet day has the same members. The
            // loop sets all of them to 0, the date too, which is why the date is written after it.
            QJsonObject quiet = record.toObject();
            for (QJsonValueRef figure : quiet)
                figure = 0;
            quiet["date"] = day.toString(Qt::ISODate);
            days.append(quiet);
        }
        days.append(record);
        day = day.addDays(-1);
    }
    return days;
}

} // namespace

Figures::Figures(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database) {
    database_.table("client_events", {"id INTEGER PRIMARY KEY", "user_id INTEGER", "event_type TEXT NOT NULL",
                                      "status TEXT NOT NULL", "source TEXT", "room_code TEXT", "message TEXT",
                                      "created_at TEXT NOT NULL"});
    database_.run("CREATE INDEX IF NOT EXISTS client_events_by_time ON client_events (created_at)");
    // SQLite uses an index on an expression only where a query has the same expression, so the
    // conditions in roomActivityOf must keep to this wording.
    database_.run("CREATE INDEX IF NOT EXISTS room_messages_by_time ON room_messages "
                  "(json_extract(line, '$.timestamp'))");
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/users/stats", this, &Figures::registrations);
    administration.add("GET", "/api/admin/observability", this, &Figures::observability);
}

Reply Figures::registrations(Request request) {
    const DayRange range = DayRange::in(request);
    const QDate today = QDate::currentDate();
    // Has two placeholders, which range.times() fills in both queries below.
    const QString registered = "FROM users WHERE created_at >= ? AND created_at < ? ";
    // Days without a registration have no entry in daily_stats, which does not go through
    // withoutGaps. The recent users are sorted by users.created_at with the table's name in front,
    // because the bare name would mean the column of the result, already turned into local time.
    return QJsonObject{
        {"today_registrations", registeredIn({today, today})},
        {"total_users", number("SELECT count(*) AS number FROM users")},
        {"total_new_users", registeredIn(range)},
        {"active_users", visitorsIn(range)},
        {"daily_stats", records("SELECT date(created_at, 'localtime') AS date, count(*) AS registrations " +
                                    registered + "GROUP BY date ORDER BY date DESC",
                                range.times())},
        {"recent_users", records("SELECT username, email, datetime(created_at, 'localtime') AS created_at " +
                                     registered + "ORDER BY users.created_at DESC, id DESC LIMIT 50",
                                 range.times())}};
}

Reply Figures::observability(Request request) {
    const DayRange range = DayRange::in(request);
    const QJsonArray audience = audienceOf(range);
    const QJsonArray roomActivity = roomActivityOf(range);
    // withoutGaps puts range.last first even if nobody came on that day. If the whole range has no
    // visits, this is an empty object and the figures taken from it are 0.
    const QJsonObject lastDay = audience.first().toObject();
    const int dau = lastDay["active_users"].toInt();
    // Both ends count, so 29 days back make 30 days: from June 1 for a range that ends on June 30.
    // The week in the summary goes 6 days back for 7. Neither depends on where the range begins.
    const int mau = visitorsIn({range.last.addDays(-29), range.last});
    const auto eventsOf = [&](const char* type) {
        return number("SELECT count(*) AS number FROM client_events "
                      "WHERE created_at >= ? AND created_at < ? AND event_type = ?",
                      range.times() + QVariantList{QString(type)});
    };
    // The lists of events are the base to which the members below are added.
    QJsonObject figures = eventsIn(range);
    // Rooms and messages belong to one day each and can be summed over the days. Visitors can't:
    // someone who came on three days would count three times, so active_users asks the database
    // for distinct users of the whole range. One visitor on the last day out of three in the month
    // gives a dau_mau_rate of 33.3.
    figures["summary"] =
        QJsonObject{{"dau", dau},
                    {"wau", visitorsIn({range.last.addDays(-6), range.last})},
                    {"mau", mau},
                    {"dau_mau_rate", percent(dau, mau)},
                    {"unique_ips", lastDay["unique_ips"].toInt()},
                    {"unique_devices", lastDay["unique_devices"].toInt()},
                    {"accesses", number("SELECT count(*) AS number FROM usage_records WHERE day = ?",
                                        {QDate::currentDate().toString(Qt::ISODate)})},
                    {"active_users", visitorsIn(range)},
                    {"new_users", registeredIn(range)},
                    {"rooms_created", sumOf(roomActivity, "rooms_created")},
                    {"chat_messages", sumOf(roomActivity, "messages")},
                    {"playback_failures", eventsOf("playback_failure")},
                    {"websocket_errors", eventsOf("websocket_error")},
                    {"retention", QJsonObject{{"next_day", retention(range, 1, 1)},
                                              {"day_3", retention(range, 3, 3)},
                                              {"within_7_days", retention(range, 1, 7)},
                                              {"within_30_days", retention(range, 1, 30)}}}};
    figures["audience_daily"] = audience;
    figures["daily_activity"] = roomActivity;
    figures["platforms"] = clientsBy("platform", range);
    figures["app_versions"] = clientsBy("app_version", range);
    return figures;
}

QJsonArray Figures::records(const QString& sql, const QVariantList& values) const {
    QJsonArray records;
    for (const QVariantMap& row : database_.rows(sql, values))
        records.append(QJsonObject::fromVariantMap(row));
    return records;
}

int Figures::number(const QString& sql, const QVariantList& values) const {
    // The query has to name its result "number"; under another name this would quietly give 0.
    return database_.row(sql, values)["number"].toInt();
}

int Figures::visitorsIn(const DayRange& range) const {
    return number("SELECT count(DISTINCT user_id) AS number FROM usage_records WHERE day BETWEEN ? AND ?",
                  range.days());
}

int Figures::registeredIn(const DayRange& range) const {
    return number("SELECT count(*) AS number FROM users WHERE created_at >= ? AND created_at < ?",
                  range.times());
}

QJsonObject Figures::retention(const DayRange& range, int firstDay, int lastDay) const {
    const auto later = [](int days) { return QStringLiteral("+%1 days").arg(days); };
    // The cohort is everyone who registered in the range, each with their local date as start.
    // Someone who registered on May 1 counts for days 1 to 7 if they came between May 2 and May 8,
    // and once however often they came. The last condition leaves out those whose first day to
    // return is still ahead, who would only lower the rate. total gives 0 for an empty cohort
    // where sum would give NULL. Two who returned out of eight make 25.
    const QVariantMap row = database_.row(
        "WITH cohort AS (SELECT id, date(created_at, 'localtime') AS start FROM users "
        "WHERE created_at >= ? AND created_at < ?) "
        "SELECT count(*) AS users, total(EXISTS (SELECT 1 FROM usage_records WHERE user_id = cohort.id AND "
        "day BETWEEN date(start, ?) AND date(start, ?))) AS returned FROM cohort WHERE date(start, ?) <= ?",
        range.times() + QVariantList{later(firstDay), later(lastDay), later(firstDay),
                                     QDate::currentDate().toString(Qt::ISODate)});
    return {{"cohort_users", row["users"].toInt()},
            {"rate", percent(row["returned"].toDouble(), row["users"].toDouble())}};
}

QJsonArray Figures::audienceOf(const DayRange& range) const {
    // count(DISTINCT) skips NULL, so a visit whose report has no device_id counts as an access but
    // not as a device.
    return withoutGaps(records("SELECT day AS date, count(DISTINCT user_id) AS active_users, "
                               "count(DISTINCT ip) AS unique_ips, "
                               "count(DISTINCT json_extract(report, '$.device_id')) AS unique_devices, "
                               "count(*) AS accesses FROM usage_records WHERE day BETWEEN ? AND ? "
                               "GROUP BY day ORDER BY day DESC",
                               range.days()),
                       range.last);
}

QJsonArray Figures::roomActivityOf(const DayRange& range) const {
    // Each room, message and watched title becomes a row with a date, a person and a 1 in the
    // column it counts for; watching only adds the person. If user 7 opens a room and writes once,
    // and user 8 writes once, the day has 1 room, 2 messages and 2 active users. UNION ALL is
    // needed because UNION would merge two messages by one person on the same day into one.
    return withoutGaps(
        records("SELECT date, sum(room) AS rooms_created, sum(message) AS messages, "
                "count(DISTINCT person) AS active_users FROM ("
                "SELECT date(created_at, 'localtime') AS date, 1 AS room, 0 AS message, owner_id AS person "
                "FROM rooms WHERE created_at >= ? AND created_at < ? "
                "UNION ALL SELECT date(json_extract(line, '$.timestamp'), 'localtime'), 0, 1, "
                "json_extract(line, '$.user_id') FROM room_messages "
                "WHERE json_extract(line, '$.timestamp') >= ? AND json_extract(line, '$.timestamp') < ? "
                "AND NOT json_extract(line, '$.is_system') "
                "UNION ALL SELECT watch_date, 0, 0, user_id FROM watch_records "
                "WHERE watch_date BETWEEN ? AND ?) GROUP BY date ORDER BY date DESC",
                range.times() + range.times() + range.days()),
        range.last);
}

QJsonArray Figures::clientsBy(const QString& member, const DayRange& range) const {
    // The member is put into the SQL as text, since a placeholder can't name a column; callers
    // pass fixed names. GROUP BY 1 groups by that first column, and visits whose report lacks the
    // member form one group with a null name.
    return records("SELECT json_extract(report, '$." + member + "') AS " + member +
                       ", count(*) AS accesses, count(DISTINCT user_id) AS users FROM usage_records "
                       "WHERE day BETWEEN ? AND ? GROUP BY 1 ORDER BY accesses DESC",
                   range.days());
}

QJsonObject Figures::eventsIn(const DayRange& range) const {
    const QString events = " FROM client_events WHERE created_at >= ? AND created_at < ? ";
    // The shared part in the middle ends inside a WHERE, so rest has to go on with AND or with a
    // clause that may follow one, such as ORDER BY.
    const auto select = [&](const char* columns, const char* rest) {
        return records("SELECT " + QString(columns) + events + rest, range.times());
    };
    // A comparison is 0 or 1 in SQLite, so summing it counts the matches. 100.0 keeps the division
    // from being cut to a whole number: 2 of 3 give 66.7, not 66. A status other than the two
    // named counts in the total alone. The HAVING keeps the sources that were searched but have no
    // parse event in the range.
    return {{"parse_sources",
             select("source, sum(status = 'success') AS success, sum(status = 'failed') AS failed, "
                    "count(*) AS total, round(100.0 * sum(status = 'success') / count(*), 1) AS success_rate",
                    "AND event_type = 'parse' GROUP BY source ORDER BY total DESC")},
            {"search_sources_without_result_events",
             select("source, count(*) AS total", "AND event_type IN ('search', 'parse') GROUP BY source "
                                                 "HAVING sum(event_type = 'parse') = 0 ORDER BY total DESC")},
            {"failures", select("event_type, source, message, count(*) AS count",
                                "AND event_type IN ('playback_failure', 'websocket_error') "
                                "GROUP BY event_type, source, message ORDER BY count DESC LIMIT 20")},
            {"recent_events",
             select("event_type, status, datetime(created_at, 'localtime') AS created_at, source, room_code, "
                    "message, user_id",
                    "ORDER BY client_events.created_at DESC LIMIT 20")}};
}

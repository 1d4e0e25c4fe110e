/*
 * Invents visits, chat messages and client events day by day and stores them in bulk. The key
 * "demo figures" holds the last day that was done, so a later start continues with the day after
 * it. For each day a DemoDay draws from a generator seeded with the date and appends rows to three
 * arrays, which insert() then writes with one statement per table. On the first run the ages of
 * users and rooms are spread out beforehand, because a day's figures depend on who was there.
 */
#include "service/demo/demo_figures.h"

#include "service/common/database.h"

#include <QDateTime>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRandomGenerator>

namespace {

// Counted back from today, which is included: a first run covers 62 days.
constexpr int daysBack = 61;

/// All at once: one by one, thousands of rows would hold up each start of a demo.
void insert(Database& database, const QString& table, const QStringList& columns, const QJsonArray& rows) {
    // Each row is an array whose places match `columns`: the second column reads '$[1]'. The rows
    // travel as one bound JSON text that json_each() takes apart again, and a JSON null arrives as
    // an SQL NULL.
    QStringList values;
    for (qsizetype index = 0; index < columns.size(); ++index)
        values << QStringLiteral("json_extract(value, '$[%1]')").arg(index);
    database.run("INSERT INTO " + table + " (" + columns.join(", ") + ") SELECT " + values.join(", ") +
                     " FROM json_each(?)",
                 {QString::fromUtf8(QJsonDocument(rows).toJson(QJsonDocument::Compact))});
}

QString compact(const QJsonObject& object) {
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

/// The accounts did not all come today, and neither did their rooms. Some came together.
void spreadOverTwoMonths(const Database& database) {
    // `later` counts from the newest row, which becomes 600 seconds old. Subtracting the remainder
    // gives neighbouring rows the same base, in groups of 2, 3 or 4 that change size every nine
    // rows; 97 seconds keep the members apart. With 40 users, `later` 10 has group size 3 and base
    // 9: 61 * 86400 * 9 / 40 = 1185840 seconds, almost 14 days, plus 1570. Rooms are spread over
    // 45 days, so they tend to be younger than the accounts.
    for (const auto& [table, days] : {std::pair("users", daysBack), std::pair("rooms", daysBack - 16)})
        database.run(QStringLiteral(
                         "UPDATE %1 SET created_at = strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-' || "
                         "(? * 86400 * (later - later % (2 + later / 9 % 3)) / number + 97 * later + 600) "
                         "|| ' seconds') FROM (SELECT id AS found, row_number() OVER (ORDER BY id DESC) - 1 "
                         "AS later, count(*) OVER () AS number FROM %1) WHERE id = found")
                         .arg(QLatin1String(table)),
                     {days});
}

/// One day, or as much of it as has passed. The same day always looks the same.
class DemoDay {
public:
    // start_ is local midnight expressed in UTC. Its declaration has to stay ahead of startText_
    // and seconds_, which are computed from it. For today, seconds_ ends at the present moment, so
    // nothing is dated in the future. Friday counts as weekend, since dayOfWeek() gives 5 for it.
    explicit DemoDay(QDate day)
        : day_(day.toString(Qt::ISODate))
        , start_(day.startOfDay().toUTC())
        , startText_(start_.toString(Qt::ISODateWithMs))
        , seconds_(start_.secsTo(std::min(day.addDays(1).startOfDay(), QDateTime::currentDateTime())))
        , isWeekend_(day.dayOfWeek() >= 5)
        , chance_(quint32(day.toJulianDay())) {}

    void addVisits(const QList<QVariantMap>& users, QJsonArray& rows) {
        static const struct {
            const char *platform, *system, *device, *version;
        } clients[] = {{"Windows", "Windows 11 专业版 23H2", "DESKTOP-4K7Q", "4.3.2"},
                       {"Windows", "Windows 10 家庭版 22H2", "客厅的电脑", "4.3.1"},
                       {"Android", "Android 15", "Pixel 9", "4.3.2"},
                       {"Windows", "Windows 11 家庭版 24H2", "LAPTOP-RAIN", "4.3.2"},
                       {"macOS", "macOS 15.2", "MacBook Air", "4.2.8"},
                       {"Android", "Android 14", "平板", "4.3.0"}};
        for (const QVariantMap& user : users) {
            const int id = user["id"].toInt();
            // Somebody who is not there yet uses up no draw. On working days the chance depends on
            // the id: 30, 38, 46 or 54 percent; on weekends it is 70 for everybody.
            if (!isThere(user) || !happens(isWeekend_ ? 70 : 30 + id % 4 * 8))
                continue;
            // The upper bound is exclusive: one or two visits on a working day, one to four on a
            // weekend.
            for (int visit = chance_.bounded(1, isWeekend_ ? 5 : 3); visit > 0; --visit) {
                // The id picks a usual client, and one visit in ten or so comes from the client
                // two places on. Id 7 normally has index 1 and sometimes index 3.
                const auto& client = clients[(id + (happens(10) ? 2 : 0)) % std::size(clients)];
                const QJsonObject report{
                    {"app_version", client.version},
                    {"device_info", client.device},
                    {"os_version", client.system},
                    {"platform", client.platform},
                    {"device_id", QStringLiteral("demo-%1-%2").arg(id).arg(client.device)}};
                // Two people share a flat, and with it an address.
                const QString ip = QStringLiteral("203.0.113.%1").arg(10 + id / 2);
                rows.append(QJsonArray{id, compact(report), someTime(), day_, ip});
            }
        }
    }

    void addMessages(const QList<QVariantMap>& users, const QList<QVariantMap>& rooms, QJsonArray& rows) {
        static const char* const texts[] = {"来了来了",   "这集好看",   "等我倒杯水",   "哈哈哈哈",
                                            "配乐太绝了", "下周继续？", "字幕慢了半拍", "晚安，明天见"};
        QStringList times;
        for (int left = chance_.bounded(2, isWeekend_ ? 18 : 8); left > 0; --left)
            times << someTime();
        // Rows are inserted in the order they are appended, so sorting first makes the messages'
        // order in the table follow their timestamps.
        times.sort();
        for (const QString& time : times) {
            // An index is drawn from both lists, so neither may be empty. A room or speaker that
            // did not exist yet costs the message, and a day can end up with fewer than were
            // drawn.
            const QVariantMap& room = rooms[chance_.bounded(rooms.size())];
            const QVariantMap& speaker = users[chance_.bounded(users.size())];
            if (isThere(room) && isThere(speaker))
                rows.append(QJsonArray{room["id"].toInt(),
                                       compact({{"content", texts[chance_.bounded(int(std::size(texts)))]},
                                                {"username", speaker["username"].toString()},
                                                {"user_id", speaker["id"].toInt()},
                                                {"is_system", false},
                                                {"timestamp", time}})});
        }
    }

    void addEvents(const QList<QVariantMap>& users, QJsonArray& rows) {
        static const struct {
            const char* source;
            int luck;
        } sources[] = {{"bilibili", 97}, {"quark", 91}, {"webdav", 84}, {"spider", 62}};
        // An empty message stands for none: room code and message are then both stored as null.
        // The pointer is dereferenced to find that out, so callers pass "" and not nullptr.
        const auto add = [&](const char* type, bool isGood, const char* source, const char* message) {
            rows.append(QJsonArray{users[chance_.bounded(users.size())]["id"].toInt(), type,
                                   isGood ? "success" : "failed", source, *message ? "520520" : QJsonValue(),
                                   *message ? message : QJsonValue(), someTime()});
        };
        for (const auto& source : sources)
            for (int left = chance_.bounded(1, 6); left > 0; --left) {
                // `luck` is the percentage of successes, so "spider" fails far more often than
                // "bilibili".
                const bool isGood = happens(source.luck);
                add("parse", isGood, source.source, isGood ? "" : "地址已过期");
            }
        add("search", true, "anime", "");
        if (happens(35))
            add("playback_failure", false, "quark", "HTTP 403");
        if (happens(20))
            add("playback_failure", false, "webdav", "");
        if (happens(25))
            add("websocket_error", false, "room", "连接在 60 秒后关闭");
    }

private:
    // bounded(100) gives 0 to 99, so 0 percent never happens and 100 always does. Each call
    // advances the shared generator: an added or moved call changes what the rest of the day looks
    // like.
    bool happens(int percent) { return chance_.bounded(100) < percent; }
    QString someTime() {
        // Just after midnight no full second may have passed; the lower limit of 1 keeps the range
        // from being empty.
        const int second = chance_.bounded(std::max(int(seconds_), 1));
        return start_.addSecs(second).toString(Qt::ISODateWithMs);
    }
    /// Whether it had been made before that day.
    bool isThere(const QVariantMap& record) const { return record["created_at"].toString() < startText_; }

    QString day_;
    QDateTime start_;
    QString startText_;
    qint64 seconds_;
    bool isWeekend_;
    QRandomGenerator chance_;
};

} // namespace

void addDemoFigures(Database& database) {
    const QDate today = QDate::currentDate();
    const QString last =
        database.row("SELECT value FROM keys WHERE name = 'demo figures'")["value"].toString();
    // If the last day was yesterday, this gives today. If it was today, it gives tomorrow and the
    // function returns, so a day that was filled up to noon is not continued in the afternoon.
    QDate day = last.isEmpty() ? today.addDays(-daysBack) : QDate::fromString(last, Qt::ISODate).addDays(1);
    if (day > today)
        return;
    database.run("BEGIN");
    // Must precede the two queries below, because isThere() compares the created_at values they
    // read.
    if (last.isEmpty())
        spreadOverTwoMonths(database);
    const QList<QVariantMap> users = database.rows("SELECT id, username, created_at FROM users ORDER BY id");
    // Where nobody but the neighbours talks: "demo" shall find his own rooms as he left them.
    const QList<QVariantMap> rooms =
        database.rows("SELECT id, created_at FROM rooms WHERE NOT is_private AND owner_id NOT IN "
                      "(SELECT id FROM users WHERE username IN ('demo', 'xiaoyu'))");
    QJsonArray visits, messages, events;
    for (; day <= today; day = day.addDays(1)) {
        DemoDay one(day);
        one.addVisits(users, visits);
        one.addMessages(users, rooms, messages);
        one.addEvents(users, events);
    }
    insert(database, "usage_records", {"user_id", "report", "created_at", "day", "ip"}, visits);
    insert(database, "room_messages", {"room_id", "line"}, messages);
    insert(database, "client_events",
           {"user_id", "event_type", "status", "source", "room_code", "message", "created_at"}, events);
    // Committed together with the rows, so the key cannot name a day whose figures were not
    // stored.
    database.run("INSERT OR REPLACE INTO keys (name, value) VALUES ('demo figures', ?)",
                 {today.toString(Qt::ISODate)});
    database.run("COMMIT");
}

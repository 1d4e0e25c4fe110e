/*
 * Records one check-in for each user and day, and makes totals, history and a ranking from those
 * rows. Each row keeps the points it earned, so changing the configured number leaves earlier
 * check-ins as they were. The day is the server's local date, and its order rests on the ISO text;
 * the time is a separate column, turned into local time for replies.
 */
#include "service/people/check_ins.h"

#include <QDateTime>

namespace {

QString today() { return QDate::currentDate().toString(Qt::ISODate); }

/// Clients write these times as they stand.
QString asLocalTime(const QVariant& utc) {
    // The text has to end in Z to be read as UTC. On a server eight hours ahead, 01:30 with Z
    // becomes 09:30 without a suffix; text that does not parse becomes an empty string.
    return QDateTime::fromString(utc.toString(), Qt::ISODateWithMs).toLocalTime().toString(Qt::ISODateWithMs);
}

Reply success(const QJsonObject& data, const QString& said = {}) {
    return QJsonObject{{"code", 1}, {"msg", said}, {"data", data}};
}

} // namespace

CheckIns::CheckIns(HttpServer& server, Database& database, Sessions& sessions, Configuration& configuration)
    : database_(database)
    , sessions_(sessions)
    , configuration_(configuration) {
    // The primary key holds the rule of one check-in a day, even if two requests both pass the
    // query in checkIn.
    database_.table("check_ins",
                    {"user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE", "day TEXT NOT NULL",
                     "time TEXT NOT NULL", "points INTEGER NOT NULL", "PRIMARY KEY (user_id, day)"});
    server.route("GET", "/api/check_in/status", this, &CheckIns::status);
    server.route("GET", "/api/check_in/transactions", this, &CheckIns::transactions);
    server.route("POST", "/api/check_in/daily", this, &CheckIns::checkIn);
    server.route("GET", "/api/check_in/leaderboard", this, &CheckIns::leaderboard);
    server.route("GET", "/api/check_in/leaderboard/today", this, &CheckIns::leaderboard);
}

void CheckIns::addDemo() {
    if (!database_.row("SELECT 1 FROM check_ins").isEmpty())
        return;
    const int points = pointsADay();
    const QDateTime now = QDateTime::currentDateTime();
    // One transaction for a few hundred inserts, which SQLite would otherwise commit one by one.
    database_.run("BEGIN");
    for (const QVariantMap& user : database_.rows("SELECT id, username FROM users ORDER BY id LIMIT 12")) {
        const qint64 id = user["id"].toLongLong();
        // The condition leaves out every fifth day, shifted by id: user 1 misses 1, 6 and 11 days
        // ago, user 2 misses 2, 7 and 12.
        for (int daysAgo = user["username"] == "demo" ? 1 : 0; daysAgo < 40; ++daysAgo)
            if ((daysAgo * 7 + id * 3) % 5 != 0) {
                // Moving each user by id minutes gives them different times, by which the
                // leaderboard orders equal counts.
                const QDateTime time = now.addDays(-daysAgo).toUTC().addSecs(-60 * id);
                database_.run("INSERT INTO check_ins (user_id, day, time, points) VALUES (?, ?, ?, ?)",
                              {id, now.date().addDays(-daysAgo).toString(Qt::ISODate),
                               time.toString(Qt::ISODateWithMs), points});
            }
    }
    database_.run("COMMIT");
}

Reply CheckIns::status(Request request) {
    const qint64 user = sessions_.user(request).id;
    const QList<QVariantMap> days =
        database_.rows("SELECT day, points FROM check_ins WHERE user_id = ? ORDER BY day DESC", {user});
    QJsonArray recent;
    int points = 0;
    // Runs on past the ten recent entries, because the sum needs each day.
    for (const QVariantMap& day : days) {
        points += day["points"].toInt();
        if (recent.size() < 10)
            recent.append(QJsonObject{{"date", day["day"].toString()}, {"points", day["points"].toInt()}});
    }
    // Rows come newest first, so the first one alone tells about today. The check before it
    // matters, since first() must not be called on an empty list.
    return success({{"checked_in_today", !days.isEmpty() && days.first()["day"] == today()},
                    {"total_check_ins", int(days.size())},
                    {"total_points", points},
                    {"available_points", points},
                    {"used_points", 0},
                    {"recent_check_ins", recent}});
}

Reply CheckIns::transactions(Request request) {
    QJsonArray transactions;
    for (const QVariantMap& row :
         database_.rows("SELECT time, points FROM check_ins WHERE user_id = ? ORDER BY day DESC LIMIT ?",
                        {sessions_.user(request).id, request.query.value("limit", "20").toInt()}))
        transactions.append(QJsonObject{{"points_change", row["points"].toInt()},
                                        {"description", QStringLiteral("每日签到")},
                                        {"time", asLocalTime(row["time"])}});
    return success({{"transactions", transactions}});
}

Reply CheckIns::checkIn(Request request) {
    // The date is taken once, so the query and the insert agree even across midnight. The list
    // also supplies the insert's first two values, so its order matters.
    const QVariantList day{sessions_.user(request).id, today()};
    if (!database_.row("SELECT 1 FROM check_ins WHERE user_id = ? AND day = ?", day).isEmpty())
        throw Refusal(400, QStringLiteral("今天已经打卡过了"));
    const int points = pointsADay();
    database_.run("INSERT INTO check_ins (user_id, day, time, points) VALUES (?, ?, ?, ?)",
                  day + QVariantList{timeText(), points});
    return success({}, QStringLiteral("打卡成功，积分 +%1").arg(points));
}

Reply CheckIns::leaderboard(Request request) {
    const qint64 viewer = sessions_.user(request).id;
    const bool isOfToday = request.path.endsWith("/today");
    // A null one would let no day pass.
    const QString day = isOfToday ? today() : QStringLiteral("");
    QJsonArray entries;
    QJsonValue ownRank;
    // More days come first; among equals the one whose last check-in is older leads. For today
    // each user has one day, so 07:10 ranks before 08:00.
    for (const QVariantMap& row :
         database_.rows("SELECT users.id, username, avatar_url, count(*) AS days, sum(points) AS points, "
                        "max(time) AS latest FROM check_ins JOIN users ON users.id = user_id WHERE day >= ? "
                        "GROUP BY users.id ORDER BY days DESC, latest, users.id LIMIT ?",
                        {day, request.query.value("limit", "200").toInt()})) {
        // The place in the list is the rank, so users with equal counts still get different ones.
        // A viewer beyond the limit is not among the rows, and ownRank stays null.
        const int rank = int(entries.size()) + 1;
        const bool isViewer = row["id"].toLongLong() == viewer;
        if (isViewer)
            ownRank = rank;
        entries.append(QJsonObject{{"rank", rank},
                                   {"user_id", row["id"].toLongLong()},
                                   {"username", row["username"].toString()},
                                   {"avatar_url", QJsonValue::fromVariant(row["avatar_url"])},
                                   {"check_in_count", row["days"].toInt()},
                                   {"total_points", row["points"].toInt()},
                                   {"is_current_user", isViewer},
                                   {"check_in_time", isOfToday ? asLocalTime(row["latest"]) : QString()}});
    }
    return success({{"leaderboard", entries}, {"current_user_rank", ownRank}});
}

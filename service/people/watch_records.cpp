/*
 * Stores what users watched and answers with totals over it. A report that arrives over HTTP is
 * first given a day by eveningOf and then written by add, which merges it into an existing row for
 * the same user, room, episode, film and day. The counts sent back are read from the table afresh
 * by countFinished, so they include the report just stored. Each query is bound to the user id,
 * which the routes take from the session.
 */
#include "service/people/watch_records.h"

#include <QDateTime>

namespace {

QString today() { return QDate::currentDate().toString(Qt::ISODate); }
// Both the insert and the lookup in eveningOf go through this cut to 200 characters; if only one
// did, a longer name would never be found again.
QString filmOf(const QJsonObject& report) { return report["video_name"].toString("").left(200); }

} // namespace

WatchRecords::WatchRecords(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // The UNIQUE columns must stay the same as those named after ON CONFLICT in add, or SQLite
    // rejects that insert.
    database_.table("watch_records",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "room_code TEXT NOT NULL", "episode INTEGER NOT NULL", "video_name TEXT NOT NULL",
                     "watch_seconds INTEGER NOT NULL", "companion_count INTEGER NOT NULL",
                     "completed INTEGER NOT NULL", "cover_url TEXT", "watch_date TEXT NOT NULL",
                     "reported_at TEXT", "UNIQUE (user_id, room_code, episode, video_name, watch_date)"});
    server.route("POST", "/api/watch/complete", this, &WatchRecords::complete);
    server.route("GET", "/api/watch/stats", this, &WatchRecords::stats);
    server.route("DELETE", "/api/watch/records/{}", this, &WatchRecords::remove);
}

void WatchRecords::add(qint64 userId, const QJsonObject& report, const QString& date,
                       const QVariant& reportedAt) {
    const QString room = report["room_code"].toString("");
    QVariant cover = report.value("cover_url").toVariant();
    // A report without a cover takes the picture from the room's stored content; if there is no
    // such room, the cover stays null.
    if (cover.isNull())
        cover = database_.row("SELECT json_extract(content, '$.video_avatar') AS url FROM rooms "
                              "WHERE room_code = ?",
                              {room})["url"];
    // On a conflict the larger value wins, so a late report of 300 seconds cannot shrink a record
    // of 1200, and a finished episode stays finished. The cover of the first report is kept, while
    // reported_at moves on and with it the six hours of eveningOf.
    database_.run("INSERT INTO watch_records (user_id, room_code, episode, video_name, watch_seconds, "
                  "companion_count, completed, cover_url, watch_date, reported_at) "
                  "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?) "
                  "ON CONFLICT (user_id, room_code, episode, video_name, watch_date) DO UPDATE SET "
                  "watch_seconds = max(watch_seconds, excluded.watch_seconds), "
                  "companion_count = max(companion_count, excluded.companion_count), "
                  "completed = max(completed, excluded.completed), reported_at = excluded.reported_at",
                  {userId, room, report["episode"].toInt(), filmOf(report), report["watch_seconds"].toInt(),
                   report["companion_count"].toInt(), report["completed"].toBool(), cover, date, reportedAt});
}

QString WatchRecords::eveningOf(qint64 userId, const QJsonObject& report) const {
    const QString sixHoursAgo =
        QDateTime::currentDateTimeUtc().addSecs(-6 * 3600).toString(Qt::ISODateWithMs);
    // A film reported at 23:50 on 1 May and again at 00:40 on 2 May finds its first row here and
    // keeps 1 May, so add updates that row. Rows without reported_at never match, since a
    // comparison with NULL is not true in SQL.
    const QVariantMap known = database_.row(
        "SELECT watch_date FROM watch_records WHERE user_id = ? AND room_code = ? AND "
        "episode = ? AND video_name = ? AND reported_at > ? ORDER BY reported_at DESC",
        {userId, report["room_code"].toString(""), report["episode"].toInt(), filmOf(report), sixHoursAgo});
    return known.isEmpty() ? today() : known["watch_date"].toString();
}

bool WatchRecords::isEmpty(qint64 userId) const {
    return database_.row("SELECT 1 FROM watch_records WHERE user_id = ?", {userId}).isEmpty();
}

Reply WatchRecords::complete(Request request) {
    const User user = sessions_.user(request);
    // The day has to be settled before add runs, because it is part of the key. It also serves for
    // today_count, which after midnight may thus count the evening before.
    const QString evening = eveningOf(user.id, request.json());
    add(user.id, request.json(), evening, timeText());
    return QJsonObject{{"total_count", countFinished(user.id, {})},
                       {"today_count", countFinished(user.id, evening)}};
}

Reply WatchRecords::stats(Request request) {
    const User user = sessions_.user(request);
    QJsonArray records;
    qint64 seconds = 0;
    for (const QVariantMap& row : database_.rows(
             "SELECT id, video_name, episode, watch_seconds, completed, companion_count, watch_date, "
             "cover_url FROM watch_records WHERE user_id = ? ORDER BY watch_date DESC, id DESC",
             {user.id})) {
        QJsonObject record = QJsonObject::fromVariantMap(row);
        record["completed"] = row["completed"].toBool();
        // Unfinished episodes add to the seconds too, although the counts below leave them out.
        seconds += row["watch_seconds"].toLongLong();
        records.append(record);
    }
    return QJsonObject{{"total_count", countFinished(user.id, {})},
                       {"total_seconds", seconds},
                       {"together_count", countFinished(user.id, {}, 1)},
                       {"month_count", countFinished(user.id, today().left(7))},
                       {"records", records}};
}

Reply WatchRecords::remove(Request request) {
    const User user = sessions_.user(request);
    const QVariantList record{request.arguments[0], user.id};
    // Somebody else's record is answered like a missing one.
    if (database_.row("SELECT 1 FROM watch_records WHERE id = ? AND user_id = ?", record).isEmpty())
        throw Refusal(404, QStringLiteral("记录不存在"));
    database_.run("DELETE FROM watch_records WHERE id = ? AND user_id = ?", record);
    return QJsonObject{{"message", QStringLiteral("记录已删除")}};
}

// The date is a prefix: "2025-11" counts a month, a full date one day, and a null one becomes ''
// and matches every day. The default limit of -1 lets records with 0 companions through.
int WatchRecords::countFinished(qint64 userId, const QString& date, int moreCompanionsThan) const {
    return database_
        .row("SELECT count(*) AS number FROM watch_records WHERE user_id = ? AND completed "
             "AND watch_date LIKE coalesce(?, '') || '%' AND companion_count > ?",
             {userId, date, moreCompanionsThan})["number"]
        .toInt();
}

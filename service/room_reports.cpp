#include "service/room_reports.h"

#include <QDateTime>

RoomReports::RoomReports(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("watched_episodes", {"user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                         "room_code TEXT NOT NULL", "episode INTEGER NOT NULL",
                                         "day TEXT NOT NULL", "video_name TEXT NOT NULL",
                                         "watch_seconds INTEGER NOT NULL", "companion_count INTEGER NOT NULL",
                                         "completed INTEGER NOT NULL",
                                         "PRIMARY KEY (user_id, room_code, episode, day)"});
    database_.table("room_reports", {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                     "room_code TEXT NOT NULL", "reason TEXT NOT NULL",
                                     "created_at TEXT NOT NULL"});
    server.route("POST", "/api/watch/complete", this, &RoomReports::watchComplete);
    server.route("POST", "/api/reports", this, &RoomReports::report);
    server.route("GET", "/api/room/global-announcement", this, &RoomReports::announcement);
}

Reply RoomReports::watchComplete(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    const QString today = QDate::currentDate().toString(Qt::ISODate);
    // A room tells the same episode again when it closes.
    database_.run("INSERT OR REPLACE INTO watched_episodes (user_id, room_code, episode, day, video_name, "
                  "watch_seconds, companion_count, completed) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                  {user.id, body["room_code"].toString(), body["episode"].toInt(), today,
                   body["video_name"].toString(), body["watch_seconds"].toInt(),
                   body["companion_count"].toInt(), body["completed"].toBool()});
    const QString count = "SELECT count(*) AS count FROM watched_episodes WHERE completed AND user_id = ?";
    return QJsonObject{{"total_count", database_.row(count, {user.id})["count"].toInt()},
                       {"today_count", database_.row(count + " AND day = ?", {user.id, today})["count"].toInt()}};
}

Reply RoomReports::report(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    if (database_.row("SELECT id FROM rooms WHERE room_code = ?", {body["room_code"].toString()}).isEmpty())
        throw Refusal(404, QStringLiteral("房间不存在"));
    database_.run("INSERT INTO room_reports (user_id, room_code, reason, created_at) VALUES (?, ?, ?, ?)",
                  {user.id, body["room_code"].toString(), body["reason"].toString(), timeText()});
    return QJsonObject{{"success", true}};
}

/// This service has nothing to announce.
Reply RoomReports::announcement(Request) { return QJsonObject{{"success", true}, {"show", false}}; }

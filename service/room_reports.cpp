/*
 * Takes reports about rooms, shows users their own, and answers the question for a global
 * announcement. The constructor sets up the table that report writes and mine reads; both take the
 * user from the session, not from the request's body.
 */
#include "service/room_reports.h"

RoomReports::RoomReports(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // The room is kept as plain text without a reference, so a report can outlast its room. The
    // user is a reference, declared to take the reports along when deleted.
    database_.table("room_reports",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "room_code TEXT NOT NULL", "reason TEXT NOT NULL", "created_at TEXT NOT NULL",
                     "status INTEGER NOT NULL DEFAULT 0", "processed_at TEXT", "admin_note TEXT"});
    server.route("POST", "/api/reports", this, &RoomReports::report);
    server.route("GET", "/api/reports/my", this, &RoomReports::mine);
    server.route("GET", "/api/room/global-announcement", this, &RoomReports::announcement);
}

Reply RoomReports::report(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    // The table would accept any code, so this query is what keeps out reports about rooms that do
    // not exist.
    if (database_.row("SELECT id FROM rooms WHERE room_code = ?", {body["room_code"].toString()}).isEmpty())
        throw Refusal(404, QStringLiteral("房间不存在"));
    // The columns left out start with their defaults: status 0, and no processing time or note.
    database_.run("INSERT INTO room_reports (user_id, room_code, reason, created_at) VALUES (?, ?, ?, ?)",
                  {user.id, body["room_code"].toString(), body["reason"].toString(), timeText()});
    return QJsonObject{{"success", true}};
}

Reply RoomReports::mine(Request request) {
    QJsonArray reports;
    // Ids only grow, so the newest report comes first. The column names become the keys of the
    // JSON objects: renaming one here changes what clients read.
    for (const QVariantMap& row :
         database_.rows("SELECT id, room_code, reason, status, created_at, processed_at, admin_note FROM "
                        "room_reports WHERE user_id = ? ORDER BY id DESC",
                        {sessions_.user(request).id}))
        reports.append(QJsonObject::fromVariantMap(row));
    return reports;
}

/// This service has nothing to announce.
Reply RoomReports::announcement(Request) { return QJsonObject{{"success", true}, {"show", false}}; }

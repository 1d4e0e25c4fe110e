/*
 * Takes users' reports about rooms, lets administrators list and settle them, and gives out the
 * announcement that the configuration holds. A report starts with status 0 and process() moves it
 * to 1 or 2 with a note and a time. The announcement is worked out from the published
 * configuration whenever it is needed. announced_ keeps the last text seen, so an edit of
 * something else in the configuration sends nothing to the rooms.
 */
#include "service/rooms/room_reports.h"

#include "service/accounts/admin_routes.h"

namespace {
/// As the clients of this service ask.
const QString usualPlatform = QStringLiteral("android");
} // namespace

// announced_ starts with the text already in force, so the first edit does not send it again. Its
// initializer reads configuration_, which therefore has to stay declared before it.
RoomReports::RoomReports(HttpServer& server, Database& database, Sessions& sessions,
                         Configuration& configuration, const Rooms& rooms, RoomSockets& sockets)
    : database_(database)
    , sessions_(sessions)
    , configuration_(configuration)
    , rooms_(rooms)
    , announced_(announcementFor(usualPlatform)) {
    database_.table("room_reports",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "room_code TEXT NOT NULL", "reason TEXT NOT NULL", "created_at TEXT NOT NULL",
                     "status INTEGER NOT NULL DEFAULT 0", "processed_at TEXT", "admin_note TEXT"});
    server.route("POST", "/api/reports", this, &RoomReports::report);
    server.route("GET", "/api/reports/my", this, &RoomReports::mine);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/admin/reports", this, &RoomReports::all);
    administration.add("PUT", "/api/admin/reports/{}", this, &RoomReports::process);
    server.route("GET", "/api/room/global-announcement", this, &RoomReports::announcement);
    // The sockets are the context, so the connection ends with them. This object is no QObject and
    // is not watched, so it must live as long as edits can arrive.
    QObject::connect(&configuration, &Configuration::edited, &sockets,
                     [this, &sockets] { announce(sockets); });
}

Reply RoomReports::report(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    // The result is not needed. The call comes before the insert so that an exception from it
    // leaves no row behind.
    rooms_.find(body["room_code"].toString(), user.id);
    // The room is kept as its code and not as a reference, so a report outlasts the room. A reason
    // that is no text is stored as an empty one.
    database_.run("INSERT INTO room_reports (user_id, room_code, reason, created_at) VALUES (?, ?, ?, ?)",
                  {user.id, body["room_code"].toString(), body["reason"].toString("").left(500), timeText()});
    return QJsonObject{{"success", true}};
}

Reply RoomReports::mine(Request request) {
    QJsonArray reports;
    // Column names become the keys of the answer, so renaming a column changes what clients read.
    for (const QVariantMap& row :
         database_.rows("SELECT id, room_code, reason, status, created_at, processed_at, admin_note FROM "
                        "room_reports WHERE user_id = ? ORDER BY id DESC",
                        {sessions_.user(request).id}))
        reports.append(QJsonObject::fromVariantMap(row));
    return reports;
}

Reply RoomReports::all(Request request) {
    // Without a status the second placeholder is true and every report is listed. A status that is
    // no number reads as 0. The LEFT JOINs keep reports whose room is gone, with no owner's name.
    const QString status = request.query["status"];
    QJsonArray reports;
    for (const QVariantMap& row :
         database_.rows("SELECT room_reports.*, reporter.username AS reporter_username, "
                        "owner.username AS room_owner_username FROM room_reports "
                        "JOIN users AS reporter ON reporter.id = room_reports.user_id "
                        "LEFT JOIN rooms ON rooms.room_code = room_reports.room_code "
                        "LEFT JOIN users AS owner ON owner.id = rooms.owner_id "
                        "WHERE room_reports.status = ? OR ? ORDER BY room_reports.id DESC",
                        {status.toInt(), status.isEmpty()}))
        reports.append(QJsonObject::fromVariantMap(row));
    return reports;
}

Reply RoomReports::process(Request request) {
    const QJsonObject body = request.json();
    // A missing status reads as 0 and is refused, so a settled report cannot be reopened, though
    // it can be settled again with a new note.
    const int status = body["status"].toInt();
    if (status != 1 && status != 2)
        throw Refusal(422, QStringLiteral("没有这个状态"));
    const qint64 id = request.arguments[0].toLongLong();
    // An UPDATE of an unknown id would change nothing and still look like a success.
    if (database_.row("SELECT 1 FROM room_reports WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("举报不存在"));
    database_.run("UPDATE room_reports SET status = ?, admin_note = ?, processed_at = ? WHERE id = ?",
                  {status, body["admin_note"].toString(), timeText(), id});
    return QJsonObject{{"success", true}};
}

QString RoomReports::announcementFor(const QString& platform) const {
    const Json& features = objectAt(configuration_.published(), "features");
    const Json& switches = objectAt(features, platform.toUtf8());
    return flagAt(switches, "room_global_announcement_enabled")
               ? textAt(switches, "room_global_announcement_text").trimmed()
               : QString();
}

Reply RoomReports::announcement(Request request) {
    const QString text = announcementFor(request.query.value("platform", usualPlatform));
    return QJsonObject{{"success", true}, {"show", !text.isEmpty()}, {"text", text}};
}

void RoomReports::announce(RoomSockets& sockets) {
    const QString text = announcementFor(usualPlatform);
    // Switching the announcement off sends nothing, but the empty text is remembered below. So
    // "A", then off, then "A" again is announced a second time.
    if (!text.isEmpty() && text != announced_)
        sockets.sendToEveryRoom({{"type", "global_announcement"}, {"text", text}});
    announced_ = text;
}

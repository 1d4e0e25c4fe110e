/*
 * Keeps announcements in one table and who has read which in another. A pop-up goes on being
 * listed for a user until markRead adds the pair of the two ids, which unreadPopups then leaves
 * out. The lists go through records, which turns database rows into JSON, newest first.
 */
#include "service/announcements.h"

namespace {

Reply records(const QList<QVariantMap>& rows) {
    QJsonArray list;
    for (const QVariantMap& row : rows) {
        QJsonObject record = QJsonObject::fromVariantMap(row);
        // SQLite keeps these flags as 0 and 1; the reply carries them as true and false.
        for (const char* flag : {"show_in_home", "show_as_popup"})
            record[QLatin1String(flag)] = row[flag].toBool();
        list.append(record);
    }
    return list;
}

} // namespace

Announcements::Announcements(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("announcements",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "title TEXT NOT NULL",
                     "content TEXT NOT NULL DEFAULT ''", "type TEXT NOT NULL DEFAULT 'notice'",
                     "created_at TEXT NOT NULL", "updated_at TEXT", "show_in_home INTEGER NOT NULL DEFAULT 1",
                     "show_as_popup INTEGER NOT NULL DEFAULT 0"});
    // The key over both columns allows one row for each announcement and user, and rows vanish
    // with either of them.
    database_.table("announcements_read",
                    {"announcement_id INTEGER NOT NULL REFERENCES announcements(id) ON DELETE CASCADE",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "PRIMARY KEY (announcement_id, user_id)"});
    // The slash at the end counts: it makes an empty second segment, so "/announcements" without
    // it is another path.
    server.route("GET", "/announcements/", this, &Announcements::all);
    server.route("GET", "/announcements/popup", this, &Announcements::unreadPopups);
    server.route("POST", "/announcements/{}/read", this, &Announcements::markRead);
}

Reply Announcements::all(Request request) {
    sessions_.user(request);
    return records(database_.rows("SELECT * FROM announcements WHERE show_in_home ORDER BY id DESC"));
}

Reply Announcements::unreadPopups(Request request) {
    return records(
        database_.rows("SELECT * FROM announcements WHERE show_as_popup AND id NOT IN "
                       "(SELECT announcement_id FROM announcements_read WHERE user_id = ?) ORDER BY id DESC",
                       {sessions_.user(request).id}));
}

Reply Announcements::markRead(Request request) {
    const User user = sessions_.user(request);
    // Looked up first because OR IGNORE does not cover foreign keys: an unknown id would make the
    // insert fail, and the client would get a 500 instead of this 404.
    const QVariantMap found =
        database_.row("SELECT id FROM announcements WHERE id = ?", {request.arguments[0]});
    if (found.isEmpty())
        throw Refusal(404, QStringLiteral("公告不存在"));
    // Reading twice meets the primary key and is ignored, so a repeated request gets the same
    // answer.
    database_.run("INSERT OR IGNORE INTO announcements_read (announcement_id, user_id) VALUES (?, ?)",
                  {found["id"], user.id});
    return QJsonObject{{"message", QStringLiteral("已读")}};
}

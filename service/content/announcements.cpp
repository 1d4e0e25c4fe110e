/*
 * Keeps announcements in one table and, in a second, which user has read which of them. What an
 * administrator writes passes through valuesIn before it reaches the first table, and rows leave
 * through records, so the shape of an announcement is settled in one place for each direction. The
 * popups for a user are the announcements marked as such less that user's rows in the second
 * table, so reading one only adds a row. A broadcast touches neither table: it goes straight to
 * the room sockets.
 */
#include "service/content/announcements.h"

#include "service/accounts/admin_routes.h"
#include "service/common/shown_text.h"

#include <QDateTime>

namespace {

/// The columns of an announcement that its author fills in.
QVariantList valuesIn(const QJsonObject& body) {
    const QString title = body["title"].toString().trimmed();
    const QString content = body["content"].toString().trimmed();
    if (title.isEmpty() || content.isEmpty())
        throw Refusal(400, QStringLiteral("标题和内容不能为空"));
    // Both texts come here already trimmed, so blanks around them don't reach the check and are
    // not stored either.
    shownText(title, 200, QStringLiteral("标题"));
    shownText(content, 10'000, QStringLiteral("内容"));
    const QString type = body["type"].toString();
    // A body without a type yields an empty string, which is not in the list, so it is refused as
    // well; the column's default never steps in.
    if (!QStringList{"notice", "feature", "update"}.contains(type))
        throw Refusal(400, QStringLiteral("没有这种公告"));
    // This order is a contract with add and change, whose SQL names the same five columns first
    // and whose own values are appended behind. A flag that is missing or no boolean becomes
    // false.
    return {title, content, type, body["show_in_home"].toBool(), body["show_as_popup"].toBool()};
}

Reply records(const QList<QVariantMap>& rows) {
    QJsonArray list;
    for (const QVariantMap& row : rows) {
        QJsonObject record = QJsonObject::fromVariantMap(row);
        // SQLite has no booleans and hands the flags back as 0 or 1; clients get true or false.
        for (const char* flag : {"show_in_home", "show_as_popup"})
            record[QLatin1String(flag)] = row[flag].toBool();
        list.append(record);
    }
    return list;
}

} // namespace

Announcements::Announcements(HttpServer& server, Database& database, Sessions& sessions, RoomSockets& sockets)
    : database_(database)
    , sessions_(sessions)
    , sockets_(sockets) {
    // With AUTOINCREMENT the id of a deleted announcement is not given out again, so a leftover
    // mark of reading could not hide a new one.
    database_.table("announcements",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "title TEXT NOT NULL",
                     "content TEXT NOT NULL DEFAULT ''", "type TEXT NOT NULL DEFAULT 'notice'",
                     "created_at TEXT NOT NULL", "updated_at TEXT", "show_in_home INTEGER NOT NULL DEFAULT 1",
                     "show_as_popup INTEGER NOT NULL DEFAULT 0"});
    // The key over both columns allows one mark per user and announcement, which markRead relies
    // on when it inserts without looking first.
    database_.table("announcements_read",
                    {"announcement_id INTEGER NOT NULL REFERENCES announcements(id) ON DELETE CASCADE",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "PRIMARY KEY (announcement_id, user_id)"});
    server.route("GET", "/announcements/", this, &Announcements::all);
    server.route("GET", "/announcements/popup", this, &Announcements::unreadPopups);
    server.route("POST", "/announcements/{}/read", this, &Announcements::markRead);
    // The handlers added through this don't ask who is calling. One registered directly on the
    // server would need a check of its own, as all has.
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/admin/announcements/", this, &Announcements::everyOne);
    administration.add("POST", "/admin/announcements/", this, &Announcements::add);
    administration.add("PUT", "/admin/announcements/{}", this, &Announcements::change);
    administration.add("DELETE", "/admin/announcements/{}", this, &Announcements::remove);
    administration.add("POST", "/admin/rooms/broadcast", this, &Announcements::broadcast);
}

// Does nothing as soon as there is a single announcement, so a second call adds no copies. The
// marks of reading pair each announcement with each of the two named users; a name that has no
// account simply gives no rows.
void Announcements::addDemo() {
    if (!database_.row("SELECT id FROM announcements").isEmpty())
        return;
    const struct {
        int daysAgo;
        const char* type;
        const char* title;
        const char* content;
        bool isPopup;
    } demo[] = {
        {160, "notice", "欢迎来到 Kivora", "开一间房，把房间码发给朋友，就能一起看了。", false},
        {95, "update", "进度更齐了", "- 迟到的人进房就跟上\n- 拖动进度时大家一起停", false},
        {40, "notice", "春天的观影活动", "每周五晚上八点，**一起看一部老电影**。", false},
        {12, "feature", "语音聊天来了", "进房间后点一下麦克风，声音更清楚。", true},
        {2, "notice", "周五电影夜：湖上的夜晚", "## 晚上八点开场\n\n带上好朋友，房间码 `520520`。", true}};
    // The entries run from oldest to newest because lists are ordered by id, not by date: the one
    // from 2 days ago gets the highest id and comes first.
    for (const auto& [daysAgo, type, title, content, isPopup] : demo)
        database_.run("INSERT INTO announcements (title, content, type, created_at, show_as_popup) "
                      "VALUES (?, ?, ?, ?, ?)",
                      {title, content, type,
                       QDateTime::currentDateTimeUtc().addDays(-daysAgo).toString(Qt::ISODate), isPopup});
    // Those who show the client to others have read them.
    database_.run(
        "INSERT INTO announcements_read (announcement_id, user_id) "
        "SELECT announcements.id, users.id FROM announcements, users WHERE username IN ('demo', 'xiaoyu')");
}

Reply Announcements::all(Request request) {
    // The list is the same for every user. The lookup comes first so that a request it refuses
    // gets no further.
    sessions_.user(request);
    return everyOne(request);
}

Reply Announcements::unreadPopups(Request request) {
    // NOT IN would match nothing if the inner list held a NULL, which the NOT NULL on
    // announcement_id rules out. With popups 4 and 5 and a mark for 4, only 5 is returned.
    return records(
        database_.rows("SELECT * FROM announcements WHERE show_as_popup AND id NOT IN "
                       "(SELECT announcement_id FROM announcements_read WHERE user_id = ?) ORDER BY id DESC",
                       {sessions_.user(request).id}));
}

Reply Announcements::markRead(Request request) {
    const User user = sessions_.user(request);
    // Looked up first because OR IGNORE below passes over a duplicate mark but not over a broken
    // foreign key; this way an unknown id ends in a plain 404.
    const QVariantMap found =
        database_.row("SELECT id FROM announcements WHERE id = ?", {request.arguments[0]});
    if (found.isEmpty())
        throw Refusal(404, QStringLiteral("公告不存在"));
    // Reading the same announcement twice leaves the first row as it is and gives the same answer.
    database_.run("INSERT OR IGNORE INTO announcements_read (announcement_id, user_id) VALUES (?, ?)",
                  {found["id"], user.id});
    return QJsonObject{{"message", QStringLiteral("已读")}};
}

Reply Announcements::everyOne(Request) {
    return records(database_.rows("SELECT * FROM announcements ORDER BY id DESC"));
}

Reply Announcements::add(Request request) {
    // The time is the sixth value, after the five of valuesIn. That function throws on bad input
    // before anything is written.
    const qint64 id = database_.run("INSERT INTO announcements (title, content, type, show_in_home, "
                                    "show_as_popup, created_at) VALUES (?, ?, ?, ?, ?, ?)",
                                    valuesIn(request.json()) + QVariantList{timeText()});
    return QJsonObject{{"id", id}};
}

Reply Announcements::change(Request request) {
    const QString id = request.arguments[0];
    if (database_.row("SELECT id FROM announcements WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("公告不存在"));
    // The marks of reading stay, so a popup that is changed does not come up again for those who
    // have read it. The values are the five of valuesIn, then the time, then the id for the WHERE.
    database_.run("UPDATE announcements SET title = ?, content = ?, type = ?, show_in_home = ?, "
                  "show_as_popup = ?, updated_at = ? WHERE id = ?",
                  valuesIn(request.json()) + QVariantList{timeText(), id});
    return QJsonObject{{"id", id.toLongLong()}};
}

Reply Announcements::remove(Request request) {
    // An id that does not exist deletes nothing and gets the same answer, so repeating the request
    // does no harm.
    database_.run("DELETE FROM announcements WHERE id = ?", {request.arguments[0]});
    return QJsonObject{{"message", QStringLiteral("公告已删除")}};
}

Reply Announcements::broadcast(Request request) {
    const QString text = request.json()["text"].toString().trimmed();
    if (text.isEmpty())
        throw Refusal(400, QStringLiteral("广播内容不能为空"));
    return QJsonObject{
        {"rooms", sockets_.sendToEveryRoom({{"type", "global_announcement"}, {"text", text}})}};
}

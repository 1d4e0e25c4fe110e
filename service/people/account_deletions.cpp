/*
 * Keeps requests for account deletion until an administrator settles them. A request starts as
 * pending, and process refuses one that no longer is; an approval runs erase before the outcome is
 * written. Erasing blanks the users row instead of removing it, so whatever refers to that user
 * keeps an author.
 */
#include "service/people/account_deletions.h"

#include "service/accounts/admin_routes.h"

#include <QDateTime>

namespace {

/// Clients write these times as they stand, so they are local.
QString localTime(int hoursAgo = 0) {
    // Local times are written without an offset, and texts of this form sort by age, which list
    // relies on.
    return QDateTime::currentDateTime().addSecs(-3600 * hoursAgo).toString(Qt::ISODateWithMs);
}

} // namespace

AccountDeletions::AccountDeletions(HttpServer& server, Database& database, Sessions& sessions,
                                   Accounts& accounts, Rooms& rooms)
    : database_(database)
    , accounts_(accounts)
    , rooms_(rooms) {
    database_.table("deletion_requests", {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                                          "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                          "reason TEXT", "status TEXT NOT NULL DEFAULT 'pending'",
                                          "request_time TEXT NOT NULL", "processed_time TEXT"});
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/admin/deletion-requests", this, &AccountDeletions::list);
    administration.add("POST", "/admin/deletion-requests/{}/process", this, &AccountDeletions::process);
}

Reply AccountDeletions::list(Request request) {
    const QString status = request.query["status"];
    QJsonArray requests;
    // Without a status the second placeholder is true and lets each request pass; otherwise it is
    // false and the comparison alone decides.
    for (const QVariantMap& row :
         database_.rows("SELECT deletion_requests.*, username, email FROM deletion_requests "
                        "JOIN users ON users.id = user_id WHERE status = ? OR ? ORDER BY request_time DESC",
                        {status, status.isEmpty()}))
        requests.append(QJsonObject::fromVariantMap(row));
    return requests;
}

Reply AccountDeletions::process(Request request) {
    const QString action = request.json()["action"].toString();
    if (action != "approve" && action != "reject")
        throw Refusal(422, QStringLiteral("没有这个操作"));
    const QVariantMap asked =
        database_.row("SELECT * FROM deletion_requests WHERE id = ?", {request.arguments[0].toLongLong()});
    if (asked.isEmpty())
        throw Refusal(404, QStringLiteral("注销申请不存在"));
    if (asked["status"] != "pending")
        throw Refusal(409, QStringLiteral("该申请已被处理"));
    // Erasing goes first: should it throw, the request stays pending and can be processed again.
    if (action == "approve")
        erase(asked["user_id"].toLongLong());
    // The action itself becomes the status, so list finds settled requests under approve and
    // reject.
    database_.run("UPDATE deletion_requests SET status = ?, processed_time = ? WHERE id = ?",
                  {action, localTime(), asked["id"]});
    return QJsonObject{{"message", QStringLiteral("已处理")}};
}

// The users row has to outlive this. Requests refer to it with ON DELETE CASCADE, so removing it
// could take along the one that process is about to update.
void AccountDeletions::erase(qint64 userId) {
    accounts_.setActive(userId, false);
    for (const QVariantMap& room : database_.rows("SELECT id FROM rooms WHERE owner_id = ?", {userId}))
        rooms_.erase(room["id"].toLongLong());
    // A placeholder cannot stand for a table name, hence the joined text. Each table listed needs
    // a user_id column.
    for (const QString table :
         {"profiles", "favorites", "watch_records", "room_members", "activity", "check_ins"})
        database_.run("DELETE FROM " + table + " WHERE user_id = ?", {userId});
    database_.run("DELETE FROM reviews WHERE user_id = ? AND visibility = 'private'", {userId});
    // One bound id is held against both columns, so follows go in either direction. The update
    // below appends the id to a fixed name, which keeps the names of several deleted users
    // distinct.
    database_.run("DELETE FROM follows WHERE ? IN (follower_id, followed_id)", {userId});
    // The client knows deleted accounts by this address.
    database_.run("UPDATE users SET username = '已注销用户' || id, password_hash = '', is_admin = 0, "
                  "email = 'deleted_' || id || '@deleted.kivora.example', "
                  "avatar_url = NULL, background_url = NULL, promotion_code = NULL WHERE id = ?",
                  {userId});
}

void AccountDeletions::addDemo() {
    if (!database_.row("SELECT 1 FROM deletion_requests").isEmpty())
        return;
    const struct {
        const char *name, *reason, *status;
        int hoursAgo;
    } requests[] = {{"前排靠左", "换了新邮箱，重新注册了一个账号，这个不再用了。", "pending", 5},
                    {"Sunny", nullptr, "pending", 26},
                    {"田野调查", "最近太忙，先不看了", "reject", 300}};
    // Inserting from a SELECT adds nothing when no user has the name. A settled request counts as
    // processed 20 hours after it was made, so 300 hours ago gives 280; hoursAgo must be at least
    // 20 there.
    for (const auto& one : requests)
        database_.run("INSERT INTO deletion_requests (user_id, reason, status, request_time, processed_time) "
                      "SELECT id, ?, ?, ?, ? FROM users WHERE username = ?",
                      {one.reason ? QVariant(one.reason) : QVariant(), one.status, localTime(one.hoursAgo),
                       *one.status == 'p' ? QVariant() : localTime(one.hoursAgo - 20), QString(one.name)});
}

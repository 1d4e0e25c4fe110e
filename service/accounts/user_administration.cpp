/*
 * Lets administrators search and change accounts, reset passwords and look through a user's rooms
 * and messages. Handlers for a single user begin with userOf(), which turns an unknown id into a
 * 404 before anything is changed. Reading is done here with SQL, while changes go through Accounts
 * and DeviceBans, so their rules hold here as well. Lists are paged, and each comes with a total
 * counted over all pages.
 */
#include "service/accounts/user_administration.h"

#include "service/accounts/admin_routes.h"
#include "service/accounts/password.h"
#include "service/common/page_of.h"

#include <QJsonDocument>

namespace {

// Used in the index and in the queries alike: SQLite uses an index on an expression only where a
// query has the same expression.
const QString speaker = QStringLiteral("json_extract(line, '$.user_id')");

// Ends in a space so that callers can append WHERE. The message count leaves out system lines.
const QString selectUsers = "SELECT id, username, email, is_active, is_admin, created_at, "
                            "(SELECT count(*) FROM rooms WHERE owner_id = users.id) AS room_count, "
                            "(SELECT count(*) FROM room_messages WHERE " +
                            speaker +
                            " = users.id AND NOT json_extract(line, '$.is_system')) AS message_count "
                            "FROM users ";

// SQLite stores the flags as numbers; clients get true or false in place of 1 or 0.
QJsonObject record(const QVariantMap& row) {
    QJsonObject user = QJsonObject::fromVariantMap(row);
    for (const char* flag : {"is_active", "is_admin"})
        user[QLatin1String(flag)] = row[flag].toBool();
    return user;
}

} // namespace

UserAdministration::UserAdministration(HttpServer& server, Database& database, Sessions& sessions,
                                       Accounts& accounts, DeviceBans& bans)
    : database_(database)
    , sessions_(sessions)
    , accounts_(accounts)
    , bans_(bans) {
    // Needs room_messages to exist already, so whatever creates that table must run before this
    // constructor.
    database_.run("CREATE INDEX IF NOT EXISTS room_messages_of_user ON room_messages (" + speaker + ")");
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/admin/users", this, &UserAdministration::list);
    administration.add("PUT", "/admin/users/{}", this, &UserAdministration::change);
    administration.add("POST", "/admin/users/{}/reset-password", this, &UserAdministration::resetPassword);
    administration.add("GET", "/admin/users/{}/rooms", this, &UserAdministration::rooms);
    administration.add("GET", "/admin/users/{}/messages", this, &UserAdministration::messages);
}

// An argument that is no number becomes 0 and is looked up like any other id.
QJsonObject UserAdministration::userOf(const Request& request) const {
    const QVariantMap row = database_.row(selectUsers + "WHERE id = ?", {request.arguments[0].toLongLong()});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    return record(row);
}

Reply UserAdministration::list(Request request) {
    const PageOf page(request);
    const QString wanted = request.query["search"].trimmed().toLower();
    // One search covers name and address: "ann" finds the user "Joanna" as well as "ann@…". For an
    // empty search instr() gives 1, so every user matches; coalesce covers an empty text that
    // arrives as NULL, which would match nobody.
    const QString found = "WHERE instr(lower(username || ' ' || email), coalesce(?, '')) ";
    QJsonArray users;
    for (const QVariantMap& row : database_.rows(selectUsers + found + "ORDER BY id LIMIT ? OFFSET ?",
                                                 {wanted, page.size, page.first()}))
        users.append(record(row));
    // Shares the condition with the page above, so the total follows the search.
    const QVariantMap all = database_.row("SELECT count(*) AS number FROM users " + found, {wanted});
    return QJsonObject{{"data", users}, {"total", all["number"].toInt()}};
}

Reply UserAdministration::change(Request request) {
    const qint64 id = userOf(request)["id"].toInteger();
    const QJsonObject body = request.json();
    if (body.contains("username") || body.contains("email"))
        accounts_.rename(id, body);
    // Tells a missing "is_active" from a false one: a request that only renames must not disable
    // the account. The record is read again to show the new names.
    if (!body.contains("is_active"))
        return userOf(request);
    const bool isActive = body["is_active"].toBool();
    // Keeps administrators from locking themselves out; enabling oneself is allowed.
    if (!isActive && id == sessions_.user(request).id)
        throw Refusal(400, QStringLiteral("不能禁用自己的账号"));
    accounts_.setActive(id, isActive);
    // Bans every device the user was seen on, and each ban disables the other users of that device
    // except administrators. If the user had two devices and shared one with a second account,
    // both devices are banned and both accounts disabled.
    if (!isActive && body["ban_device"].toBool())
        for (const QVariantMap& row :
             database_.rows("SELECT device_id FROM user_devices WHERE user_id = ?", {id}))
            bans_.ban(row["device_id"].toString(), body["ban_reason"].toString());
    return userOf(request);
}

Task<Reply> UserAdministration::resetPassword(Request request) {
    const qint64 id = userOf(request)["id"].toInteger();
    // Checked before hashing, so that an unset password is never stored as an empty one.
    if (newPassword_.isEmpty())
        throw Refusal(503, QStringLiteral("服务端没有设置重置密码"));
    const QByteArray hash = co_await hashPassword(newPassword_);
    // Reached only when hashing succeeded; if it throws, the old password stays.
    accounts_.setPassword(id, hash);
    co_return QJsonObject{{"message", QStringLiteral("密码已重置")}};
}

Reply UserAdministration::rooms(Request request) {
    const qint64 owner = userOf(request)["id"].toInteger();
    const PageOf page(request);
    QJsonArray rooms;
    // "member_count" carries the room's limit, max_members; the people actually in it are in
    // "current_members". The id settles the order of rooms created at the same time, so pages do
    // not overlap.
    for (const QVariantMap& row :
         database_.rows("SELECT name, room_code, created_at, max_members AS member_count, "
                        "(SELECT count(*) FROM room_members WHERE room_id = rooms.id) AS current_members, "
                        "(SELECT count(*) FROM room_messages WHERE room_id = rooms.id) AS message_count "
                        "FROM rooms WHERE owner_id = ? ORDER BY created_at DESC, id DESC LIMIT ? OFFSET ?",
                        {owner, page.size, page.first()}))
        rooms.append(QJsonObject::fromVariantMap(row));
    const QVariantMap all = database_.row("SELECT count(*) AS number FROM rooms WHERE owner_id = ?", {owner});
    return QJsonObject{{"data", rooms}, {"total", all["number"].toInt()}};
}

Reply UserAdministration::messages(Request request) {
    const qint64 author = userOf(request)["id"].toInteger();
    const PageOf page(request);
    QJsonArray messages;
    // The time is taken from the stored JSON line, and the message id decides between equal times.
    for (const QVariantMap& row : database_.rows(
             "SELECT line, name, room_code, json_extract(line, '$.timestamp') AS said_at FROM room_messages "
             "JOIN rooms ON rooms.id = room_id WHERE " +
                 speaker + " = ? ORDER BY said_at DESC, room_messages.id DESC LIMIT ? OFFSET ?",
             {author, page.size, page.first()})) {
        const QJsonObject line = QJsonDocument::fromJson(row["line"].toString().toUtf8()).object();
        const QString text = line["content"].toString();
        // A message without text content is shown with this placeholder instead of an empty line.
        messages.append(QJsonObject{{"message", text.isEmpty() ? QStringLiteral("[表情]") : text},
                                    {"is_system", line["is_system"].toBool()},
                                    {"room_name", row["name"].toString()},
                                    {"room_code", row["room_code"].toString()},
                                    {"created_at", line["timestamp"]}});
    }
    // Counts system lines, too, as the list shows them with their flag. With three ordinary lines
    // and two system lines the total here is 5, while message_count in the user's record is 3.
    const QVariantMap all =
        database_.row("SELECT count(*) AS number FROM room_messages WHERE " + speaker + " = ?", {author});
    return QJsonObject{{"data", messages}, {"total", all["number"].toInt()}};
}

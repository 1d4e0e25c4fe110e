/*
 * Keeps the table of banned devices and lets administrators read, add and lift bans. Sign-in
 * learns of them through a callback: the constructor replaces Sessions::isBanned with a query on
 * the table, so a ban counts from the next sign-in without any cache to refresh. Banning also
 * finds who has used the device, from the user_devices rows that Sessions writes, and disables
 * those accounts through Accounts.
 */
#include "service/accounts/device_bans.h"

#include "service/accounts/admin_routes.h"
#include "service/common/page_of.h"

namespace {

// Ends in an open comparison that each query completes: ban() appends "?" for one device, list()
// appends the column of the outer row to count per ban.
const QString theirUsers = QStringLiteral(
    "FROM user_devices JOIN users ON users.id = user_id WHERE NOT is_admin AND user_devices.device_id = ");

QString deviceIn(const QJsonObject& body) {
    const QString device = body["device_id"].toString().trimmed();
    if (device.isEmpty())
        throw Refusal(400, QStringLiteral("设备ID不能为空"));
    return device;
}

} // namespace

DeviceBans::DeviceBans(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts)
    : database_(database)
    , accounts_(accounts) {
    database_.table("device_bans", {"device_id TEXT PRIMARY KEY", "reason TEXT NOT NULL",
                                    "banned_at TEXT NOT NULL", "expires_at TEXT"});
    // Captures this, so this object must live as long as sessions may call it. A NULL expires_at
    // never ends; other times are compared as text, so they must be written in a form that sorts
    // like timeText().
    sessions.isBanned = [this](const QString& deviceId) {
        return !database_
                    .row("SELECT 1 FROM device_bans WHERE device_id = ? "
                         "AND (expires_at IS NULL OR expires_at > ?)",
                         {deviceId, timeText()})
                    .isEmpty();
    };
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/admin/device/bans", this, &DeviceBans::list);
    // The spelled-out types name the overload that takes a Request; the other ban() takes two
    // texts and gives a number.
    administration.add<DeviceBans, Reply>("POST", "/api/admin/device/ban", this, &DeviceBans::ban);
    administration.add("POST", "/api/admin/device/unban", this, &DeviceBans::lift);
}

int DeviceBans::ban(const QString& deviceId, const QString& reason) {
    // REPLACE drops the whole old row, and expires_at is not among the new values: banning a
    // device again turns a ban with an end into one without.
    database_.run("INSERT OR REPLACE INTO device_bans (device_id, reason, banned_at) VALUES (?, ?, ?)",
                  {deviceId, reason.isEmpty() ? QStringLiteral("违规行为") : reason.left(500), timeText()});
    const auto users = database_.rows("SELECT users.id " + theirUsers + "?", {deviceId});
    for (const QVariantMap& user : users)
        accounts_.setActive(user["id"].toLongLong(), false);
    // Counts accounts that were disabled before, too.
    return int(users.size());
}

Reply DeviceBans::list(Request request) {
    const PageOf page(request);
    QJsonArray bans;
    for (const QVariantMap& row :
         database_.rows("SELECT *, (SELECT count(*) " + theirUsers +
                            "device_bans.device_id) AS affected_users_count "
                            "FROM device_bans ORDER BY banned_at DESC, device_id LIMIT ? OFFSET ?",
                        {page.size, page.first()}))
        bans.append(QJsonObject::fromVariantMap(row));
    const int total = database_.row("SELECT count(*) AS number FROM device_bans")["number"].toInt();
    return QJsonObject{{"success", true},
                       {"data", bans},
                       {"pagination", QJsonObject{{"page", page.number},
                                                  {"total", total},
                                                  {"total_pages", std::max(1, page.countOf(total))}}}};
}

Reply DeviceBans::ban(Request request) {
    const QJsonObject body = request.json();
    return QJsonObject{{"success", true},
                       {"banned_users_count", ban(deviceIn(body), body["reason"].toString().trimmed())}};
}

Reply DeviceBans::lift(Request request) {
    const QString device = deviceIn(request.json());
    if (database_.row("SELECT 1 FROM device_bans WHERE device_id = ?", {device}).isEmpty())
        throw Refusal(404, QStringLiteral("该设备未被封禁"));
    // Only the ban goes. Accounts that it disabled stay so until setActive() enables them.
    database_.run("DELETE FROM device_bans WHERE device_id = ?", {device});
    return QJsonObject{{"success", true}};
}

void DeviceBans::addDemo() {
    if (!database_.row("SELECT 1 FROM user_devices").isEmpty())
        return;
    // A null reason records the use without a ban; an empty one bans with the default reason.
    const struct {
        const char* device;
        const char* user;
        const char* reason;
    } uses[] = {{"8f14e45f-ceea-467a-9575-0a3c21d7b6e1", "蓝胡子", "在公开房间刷广告"},
                {"8f14e45f-ceea-467a-9575-0a3c21d7b6e1", "过期胶片", "在公开房间刷广告"},
                {"c9f0f895-fb98-4b91-a7d3-5e2f6c84d019", "慢半拍", ""},
                {"45c48cce-2e2d-4fbd-8a1b-6d90e3f27c58", "欧阳", nullptr}};
    for (const auto& use : uses) {
        database_.run(
            "INSERT INTO user_devices (user_id, device_id) SELECT id, ? FROM users WHERE username = ?",
            {use.device, use.user});
        // Must follow the insert, because ban() finds only users already linked to the device. The
        // first device comes twice: its second ban reaches both users.
        if (use.reason)
            ban(use.device, use.reason);
    }
    // Has to come after the loop, since ban() would reset expires_at to NULL.
    database_.run("UPDATE device_bans SET expires_at = ? WHERE device_id = ?",
                  {QDateTime::currentDateTimeUtc().addDays(30).toString(Qt::ISODateWithMs), uses[2].device});
}

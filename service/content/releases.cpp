/*
 * Keeps the client's releases in a table and tells each client which one is the latest for its
 * system. Administrators list, add, change and remove rows through routes of their own, while
 * `latest` is an ordinary route. JSON turns into columns in `valuesOf` and rows turn back into
 * JSON in `recordOf`, so a new column has to be added to both, to the table and to the two
 * statements that write it.
 */
#include "service/content/releases.h"

#include "platform/text/versions.h"
#include "service/accounts/admin_routes.h"

#include <QDate>

namespace {

// SQLite has no boolean type, so the flag comes back as a number and is turned into true or false
// for the client. A NULL minimum is set to JSON null explicitly, so that it can't arrive as an
// empty string.
QJsonObject recordOf(const QVariantMap& row) {
    QJsonObject record = QJsonObject::fromVariantMap(row);
    record["is_force_update"] = row["is_force_update"].toBool();
    if (row["min_version"].isNull())
        record["min_version"] = QJsonValue();
    return record;
}

/// In the order of the columns that `publish` and `change` name.
QVariantList valuesOf(const QJsonObject& release) {
    // The defaults step in when a member is missing or is not a string. The minimum goes through
    // `toVariant` instead, so that a missing one does not become text. The values are bound by
    // position: changing their order here means changing both statements.
    return {release["version"].toString(),        release["system"].toString("windows"),
            release["download_url"].toString(""), release["description"].toString(""),
            release["is_force_update"].toBool(),  release["min_version"].toVariant()};
}

// A member that is missing, empty or not a string reads as an empty string, so one test covers all
// three. The refusal names the first one that fails. The force flag and the minimum version may be
// left out.
QJsonObject checkedRelease(const Request& request) {
    const QJsonObject release = request.json();
    for (const char* name : {"version", "system", "download_url", "description"})
        if (release[QLatin1String(name)].toString().isEmpty())
            throw Refusal(422, QStringLiteral("缺少 ") + QLatin1String(name));
    return release;
}

} // namespace

Releases::Releases(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database) {
    // AUTOINCREMENT keeps the id of a removed release from being given to a later one. Only the
    // minimum version may be NULL.
    database_.table("releases",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "version TEXT NOT NULL", "system TEXT NOT NULL",
                     "download_url TEXT NOT NULL", "description TEXT NOT NULL",
                     "is_force_update INTEGER NOT NULL", "min_version TEXT", "release_date TEXT NOT NULL"});
    server.route("GET", "/api/app/latest", this, &Releases::latest);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/app/versions", this, &Releases::list);
    administration.add("POST", "/api/app/versions", this, &Releases::add);
    administration.add("PUT", "/api/app/versions/{}", this, &Releases::change);
    administration.add("DELETE", "/api/app/versions/{}", this, &Releases::remove);
}

qint64 Releases::publish(const QJsonObject& release) {
    // The date is the seventh value, appended after the six of `valuesOf`, and is the day of the
    // call; a date in the JSON is ignored.
    return database_.run("INSERT INTO releases (version, system, download_url, description, is_force_update, "
                         "min_version, release_date) VALUES (?, ?, ?, ?, ?, ?, ?)",
                         valuesOf(release) << QDate::currentDate().toString(Qt::ISODate));
}

// Does nothing once the table holds any release, so calling it at each start adds no duplicates
// and leaves real entries alone.
void Releases::addDemo() {
    if (!database_.row("SELECT id FROM releases").isEmpty())
        return;
    // Listed from oldest to newest, so that ids rise with the dates. Entries that stop after the
    // notes are not forced and have no minimum.
    const struct {
        int daysAgo;
        const char* version;
        const char* system;
        const char* notes;
        bool isForced = false;
        const char* minimum = nullptr;
    } demo[] = {
        {210, "4.1.0", "android", "房间里可以发表情了"},
        {160, "4.2.0", "android", "- 语音聊天\n- 断线以后自己接上", true, "4.0.0"},
        {158, "4.2.0", "ios", "- 语音聊天\n- 断线以后自己接上"},
        {96, "4.3.0", "mac", "第一个 Mac 版本，键盘能做所有的事。"},
        {95, "4.3.0", "windows",
         "- 迟到的人进房就跟上\n- 拖动进度时大家一起停\n- 修好了在两块屏幕之间移动窗口时画面变黑的问题", true,
         "4.2.0"},
        {12, KIVORA_VERSION, "android", "弹幕可以只占上半屏。"},
        {12, KIVORA_VERSION, "windows", "已是最新版本"}};
    for (const auto& one : demo) {
        const QString system = QLatin1String(one.system);
        const qint64 id = publish({{"version", one.version},
                                   {"system", system},
                                   {"download_url", "https://example.com/kivora/" + system},
                                   {"description", QString::fromUtf8(one.notes)},
                                   {"is_force_update", one.isForced},
                                   {"min_version", one.minimum ? QJsonValue(one.minimum) : QJsonValue()}});
        // `publish` has stamped the row with today, so the date is moved back afterwards, by 210
        // days for the first entry.
        database_.run("UPDATE releases SET release_date = ? WHERE id = ?",
                      {QDate::currentDate().addDays(-one.daysAgo).toString(Qt::ISODate), id});
    }
}

Reply Releases::list(Request) {
    QJsonArray all;
    // The last one added comes first, whatever its version or date.
    for (const QVariantMap& row : database_.rows("SELECT * FROM releases ORDER BY id DESC"))
        all.append(recordOf(row));
    return all;
}

Reply Releases::latest(Request request) {
    // An older line may still get a release after the newest one.
    const auto isOlder = [](const QVariantMap& left, const QVariantMap& right) {
        return compareVersions(left["version"].toString(), right["version"].toString()) < 0;
    };
    const QList<QVariantMap> releases =
        database_.rows("SELECT * FROM releases WHERE system = ? ORDER BY id DESC",
                       {request.query.value("system", "windows")});
    // `max_element` keeps the first of equals, and the rows come with the highest id first, so of
    // two entries with the same version the one added later wins. With 4.2.1 added after 4.3.0,
    // the answer is still 4.3.0.
    const auto latest = std::ranges::max_element(releases, isOlder);
    if (latest != releases.end())
        return recordOf(*latest);
    // No release for this system: the client is told the service's own version, with no download
    // and no force. This record has no id, date or minimum version.
    return QJsonObject{{"version", KIVORA_VERSION},
                       {"download_url", ""},
                       {"description", QStringLiteral("已是最新版本")},
                       {"is_force_update", false}};
}

// Stricter than `publish`: the system, address and description must be given here, not left to the
// defaults.
Reply Releases::add(Request request) { return QJsonObject{{"id", publish(checkedRelease(request))}}; }

// Replaces all columns but the release date. It is no partial update: a force flag left out
// becomes false, and a minimum left out is not kept. The body is checked before the id is looked
// up, so a bad body gets 422 even for an unknown release.
Reply Releases::change(Request request) {
    const QString id = request.arguments[0];
    const QJsonObject release = checkedRelease(request);
    if (database_.row("SELECT id FROM releases WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("版本不存在"));
    database_.run("UPDATE releases SET version = ?, system = ?, download_url = ?, description = ?, "
                  "is_force_update = ?, min_version = ? WHERE id = ?",
                  valuesOf(release) << id);
    return QJsonObject{{"message", QStringLiteral("更新成功")}};
}

Reply Releases::remove(Request request) {
    const QString id = request.arguments[0];
    // A DELETE that matches no row is no error, so the lookup is what makes an unknown id a 404.
    if (database_.row("SELECT id FROM releases WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("版本不存在"));
    database_.run("DELETE FROM releases WHERE id = ?", {id});
    return QJsonObject{{"message", QStringLiteral("删除成功")}};
}

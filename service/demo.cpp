/*
 * Fills the service with two users, a public room for each of them, a starter playlist and a small
 * library. Every run looks up what is there and adds the users and rooms that are missing. Links
 * to media contain the origin of the service, so the last one is kept in the keys table, and
 * stored links move along when it changes.
 */
#include "service/demo.h"

#include "service/accounts/password.h"
#include "service/demo_library.h"

namespace {

const QString videoTitle = QStringLiteral("湖上的夜晚");

QJsonObject videoRoom(const QString& name, const QString& origin) {
    const QString video = origin + "/media/lake.mp4";
    return {{"name", name},
            {"is_private", false},
            {"max_members", 10},
            {"video_name", videoTitle},
            {"video_url", video},
            {"video_urls", QJsonArray{QJsonObject{{"name", videoTitle}, {"url", video}}}},
            {"video_avatar", origin + "/media/lake.jpg"}};
}

} // namespace

Task<> addDemo(Database& database, Accounts& accounts, Configuration& configuration, Rooms& rooms,
               Favorites& favorites, WatchRecords& watchRecords, QString password, QString origin) {
    // Written on every run, so the links in the playlist follow the origin without being moved.
    configuration.change(
        {{"starter_playlist", QJsonArray{QJsonObject{{"name", videoTitle},
                                                     {"desc", QStringLiteral("两个人，一条船，一盏灯")},
                                                     {"url", origin + "/media/lake.mp4"},
                                                     {"cover", origin + "/media/lake.jpg"}}}}});
    // The old origin must be read and used before the insert below overwrites it; afterwards
    // nothing would tell which links to move. The first run finds none and moves nothing.
    const QVariantMap last = database.row("SELECT value FROM keys WHERE name = 'demo origin'");
    if (!last.isEmpty()) {
        rooms.moveMedia(last["value"].toString(), origin);
        favorites.moveMedia(last["value"].toString(), origin);
    }
    database.run("INSERT OR REPLACE INTO keys (name, value) VALUES ('demo origin', ?)", {origin});

    const QString findUser = "SELECT id FROM users WHERE username = ?";
    const QStringList names{"demo", "xiaoyu"};
    for (const QString& name : names) {
        if (!database.row(findUser, {name}).isEmpty())
            continue;
        // Reached only for a missing user, so a new password does not change accounts that exist.
        const QByteArray hash = co_await hashPassword(password);
        accounts.add(name, name + "@kivora.local", hash);
    }
    const qint64 demo = database.row(findUser, {"demo"})["id"].toLongLong();
    const qint64 friendOfDemo = database.row(findUser, {"xiaoyu"})["id"].toLongLong();
    const QString findRoom = "SELECT id FROM rooms WHERE owner_id = ?";
    // The owner decides whether the room is there, whatever its name is by now. xiaoyu joins only
    // when the room is created.
    if (database.row(findRoom, {demo}).isEmpty())
        rooms.join(rooms.add(demo, videoRoom(QStringLiteral("周末放映室"), origin)), friendOfDemo);
    if (database.row(findRoom, {friendOfDemo}).isEmpty())
        rooms.add(friendOfDemo, videoRoom(QStringLiteral("小雨的客厅"), origin));
    addDemoLibrary(favorites, watchRecords, demo, origin);
}

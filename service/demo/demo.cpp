/*
 * Builds the whole demo in the order in which its parts need each other: settings first, then
 * links moved to the current origin, accounts, rooms and library, and at last chats, people and
 * the rooms of the neighbours. The later helpers look people up by name or take their ids, so the
 * accounts must exist before them. A run on a filled database looks for each account and room
 * first and adds only the missing ones.
 */
#include "service/demo/demo.h"

#include "service/accounts/password.h"
#include "service/demo/demo_chats.h"
#include "service/demo/demo_library.h"
#include "service/demo/demo_people.h"
#include "service/demo/demo_rooms.h"

namespace {

/// Known beforehand, so that a first look can lead straight into the room.
const QString demoRoomCode = QStringLiteral("520520");
const QString videoTitle = QStringLiteral("湖上的夜晚");

QJsonObject videoRoom(const QString& name, const QString& origin) {
    const QString video = origin + "/media/lake-long.mp4";
    return {{"name", name},
            {"is_private", false},
            {"max_members", 10},
            {"video_name", videoTitle},
            {"video_url", video},
            {"video_urls", QJsonArray{QJsonObject{{"name", videoTitle}, {"url", video}}}},
            {"video_avatar", origin + "/media/lake.jpg"}};
}

} // namespace

// A coroutine that waits for the hash, so its parameters are taken by value and live on in its
// frame. DemoAreas holds references, though, and what they refer to must outlive the task.
Task<> addDemo(DemoAreas areas, QString password, QString origin) {
    // Bound by position: the names must keep the order of the members of DemoAreas.
    auto& [database, accounts, configuration, rooms, screenings, favorites, watchRecords, graph, chats] =
        areas;
    // The outside services that a client asks are played by this one.
    configuration.change({{"features", {{"sticker_source", {{"bases", Json::array({origin})}}}}},
                          {"danmaku_server", origin + "/danmaku"}});
    // What an administrator has made of it stays.
    if (!configuration.published().contains("starter_playlist"))
        configuration.change({{"starter_playlist", Json::array({{{"name", videoTitle},
                                                                 {"desc", "两个人，一条船，一盏灯"},
                                                                 {"url", origin + "/media/lake.mp4"},
                                                                 {"cover", origin + "/media/lake.jpg"}}})}});
    // The old origin has to be read, and every area moved, before the insert below replaces it. On
    // the first run there is none and nothing is moved.
    const QVariantMap last = database.row("SELECT value FROM keys WHERE name = 'demo origin'");
    if (!last.isEmpty()) {
        rooms.moveMedia(last["value"].toString(), origin);
        favorites.moveMedia(last["value"].toString(), origin);
        screenings.moveMedia(last["value"].toString(), origin);
        chats.moveMedia(last["value"].toString(), origin);
        configuration.moveMedia(last["value"].toString(), origin);
        accounts.movePictures(last["value"].toString(), origin);
    }
    database.run("INSERT OR REPLACE INTO keys (name, value) VALUES ('demo origin', ?)", {origin});

    const QStringList names =
        QStringList{"demo", "xiaoyu"} + demoNeighbours() + demoFriends() + demoFollowers();
    // Hashing is slow on purpose; one will do for them all.
    QByteArray hash;
    // The hash is made when the first missing account turns up, so a run that misses nobody skips
    // the slow work. Accounts that exist keep their password.
    for (const QString& name : names) {
        if (demoPerson(database, name))
            continue;
        if (hash.isEmpty())
            hash = co_await hashPassword(password);
        accounts.add(name, name + "@example.com", hash);
    }
    const qint64 demo = demoPerson(database, "demo");
    const qint64 friendOfDemo = demoPerson(database, "xiaoyu");
    const QString findRoom = "SELECT id FROM rooms WHERE owner_id = ?";
    // The room card in the demo chats repeats this code, name and title, so they have to be
    // changed together.
    if (database.row(findRoom, {demo}).isEmpty())
        rooms.join(rooms.add(demo, videoRoom(QStringLiteral("周末放映室"), origin), demoRoomCode),
                   friendOfDemo);
    if (database.row(findRoom, {friendOfDemo}).isEmpty())
        rooms.add(friendOfDemo, videoRoom(QStringLiteral("小雨的客厅"), origin));
    addDemoLibrary(favorites, watchRecords, demo, origin);
    QList<qint64> neighbours;
    for (const QString& name : demoNeighbours())
        neighbours.append(demoPerson(database, name));
    addDemoChats(database, graph, chats, origin);
    addDemoPeople(database, graph, origin);
    // Those who sit in them have faces by now.
    addDemoRooms(database, rooms, screenings, demo, neighbours, origin);
    // Set on every run, so "demo" becomes an administrator again even if the right was taken away.
    database.run("UPDATE users SET is_admin = 1 WHERE id = ?", {demo});
}

/*
 * Builds the demo's rooms and what hangs on them: screenings, reports and the appearance of
 * company. Private rooms go to the demo account and public ones in turn to the neighbours, both
 * through recordOf(), which turns a table row into the record that Rooms::add() takes. The code of
 * the first public room is then passed on to the screenings and reports. Stored data is added
 * once; presence lives in memory and is set up at each call.
 */
#include "service/demo/demo_rooms.h"

#include <QDateTime>

namespace {

// `episode` counts from 0 and stays below `episodes`. An empty tag or cover leaves that key out of
// the room's record.
struct DemoRoom {
    const char* name;
    const char* tag;
    const char* cover;
    int episodes;
    int episode;
    /// The film has 24.
    int seconds;
    // Read for the demo's own rooms alone; public rooms keep the time that Rooms::add() gives
    // them.
    int hoursAgo = 0;
};

const DemoRoom ownRooms[] = {{"[湖畔字幕组]【全40集】湖边四季.S01.2026.1080p.WEB-DL.x264.mkv #纪录片",
                              "quark", "forest", 40, 11, 11, 1},
                             {"第03集", "webdav", "", 1, 0, 20, 26},
                             {"一起补完的老电影：从默片到彩色，每周五晚上八点不见不散（新来的先看公告）", "",
                              "dusk", 6, 2, 3, 24 * 20}};

// Their order decides the owners. With four neighbours the 14 rooms are dealt out as 4, 4, 3 and
// 3.
const DemoRoom publicRooms[] = {{"极光之夜 4K HDR", "bilibili", "neon", 1, 0, 15},
                                {"城市夜行 第二季", "quark", "city", 12, 4, 9},
                                {"海边放映会", "", "sea", 1, 0, 0},
                                {"深山来信.S02E05.2025.720p.mp4", "pan123", "forest", 8, 4, 17},
                                {"沙漠列车", "emby", "desert", 1, 0, 17},
                                {"雪国特快 国语", "webdav", "snow", 24, 0, 5},
                                {"今晚看番", "anime", "", 12, 7, 18},
                                {"纪录片俱乐部", "bilibili", "", 5, 1, 5},
                                {"电台直播 · 深夜爵士", "live", "dusk", 1, 0, 0},
                                {"小行星观测笔记", "spider", "city", 3, 0, 13},
                                {"周日早午餐电影", "", "desert", 1, 0, 7},
                                {"雨声与旧胶片", "uc", "", 1, 0, 20},
                                {"远行者 第一季", "quark", "snow", 10, 9, 13},
                                {"合唱团排练录像", "", "sea", 2, 1, 16}};

QString hoursAgo(int hours) {
    return QDateTime::currentDateTimeUtc().addSecs(-3600 * hours).toString(Qt::ISODateWithMs);
}

QJsonObject recordOf(const DemoRoom& room, const QString& origin, bool isPrivate) {
    const QString video = origin + "/media/lake.mp4";
    QJsonArray episodes;
    // The first episode has exactly the address given as video_url. Later ones differ by a query,
    // so the same film has a distinct address per episode.
    for (int number = 1; number <= room.episodes; ++number)
        episodes.append(
            QJsonObject{{"name", QStringLiteral("第%1集").arg(number)},
                        {"url", number == 1 ? video : video + "?episode=" + QString::number(number)}});
    QJsonObject record{{"name", QString(room.name)},  {"is_private", isPrivate},
                       {"max_members", 20},           {"video_url", video},
                       {"video_urls", episodes},      {"current_episode", room.episode},
                       {"current_time", room.seconds}};
    if (*room.cover)
        record["video_avatar"] = origin + "/media/cover-" + room.cover + ".jpg";
    if (*room.tag)
        record["tag"] = QString(room.tag);
    return record;
}

/// The first begins two hours after the demo was made at the earliest. Its doors open by themselves, and
/// somebody who tries out the demo's rooms should find none that come and go.
void addScreenings(Screenings& screenings, const QString& roomCode, const QString& origin) {
    // `hours` counts from the first screening and `minutes` is the length. An empty video means
    // that the film comes from the room.
    const struct {
        const char *title, *description, *cover, *video;
        int hours, minutes;
    } evening[] = {{"短片集锦", "三部短片，每部**十分钟**。", "forest", "", 0, 45},
                   {"湖上的夜晚", "两个人，一条船，一盏灯。\n\n放映后一起聊聊结尾。", "sea",
                    "/media/lake-long.mp4", 2, 95},
                   {"城市夜行", "从黄昏走到天亮的一座城市。", "city", "/media/lake-long.mp4", 4, 110}};
    const QDateTime now = QDateTime::currentDateTime();
    // Rounds down to the full hour and adds three. At 14:20 as at 14:59 the first start is 17:00,
    // with doors at 16:45. The others follow at 19:00 and 21:00 and end at 20:35 and 22:50, so no
    // two overlap.
    const QDateTime first = QDateTime(now.date(), QTime(now.time().hour(), 0)).addSecs(3 * 3600);
    for (const auto& film : evening) {
        const QDateTime start = first.addSecs(film.hours * 3600);
        // Takes minutes relative to the start, negative ones for before it, and converts local
        // time to UTC for storage.
        const auto at = [&start](int minutes) {
            return start.addSecs(minutes * 60).toUTC().toString(Qt::ISODate);
        };
        // The video address and the source room exclude each other: whichever does not apply is
        // left empty.
        screenings.add({{"title", QString(film.title)},
                        {"description", QString(film.description)},
                        {"cover_url", origin + "/media/cover-" + film.cover + ".jpg"},
                        {"video_url", *film.video ? origin + film.video : QString()},
                        {"source_room_code", *film.video ? QString() : roomCode},
                        {"open_at", at(-15)},
                        {"start_at", at(0)},
                        {"end_at", at(film.minutes)},
                        {"daily_repeat", true}});
    }
}

void addReports(Database& database, qint64 demo, qint64 neighbour, const QString& roomCode) {
    // A null note marks a report that nobody has dealt with, and both processed_at and admin_note
    // stay NULL. An empty note is different: that report was processed without a word to the
    // sender.
    const struct {
        qint64 from;
        const char* reason;
        int hoursAgo;
        int status;
        const char* note;
    } reports[] = {
        {demo, "画面和房间名说的不是一部片子", 50, 1, "已提醒房主改名，谢谢。"},
        {neighbour, "房主不让我快进", 20, 2, ""},
        {neighbour, "房主走了以后，有人一直在聊天里发同一个购物链接，提醒了三次也没有停", 4, 0, nullptr},
        {demo, "有人刷屏打广告", 2, 0, nullptr}};
    // Half the age puts the processing between the report and now: one made 50 hours ago was
    // processed 25 hours ago.
    for (const auto& one : reports)
        database.run("INSERT INTO room_reports (user_id, room_code, reason, created_at, status, "
                     "processed_at, admin_note) VALUES (?, ?, ?, ?, ?, ?, ?)",
                     {one.from, roomCode, QString(one.reason), hoursAgo(one.hoursAgo), one.status,
                      one.note ? hoursAgo(one.hoursAgo / 2) : QVariant(),
                      one.note ? QString(one.note) : QVariant()});
}

/// Lets some rooms of the neighbours look busy, whoever is really there.
void addPresence(Database& database, Rooms& rooms, const QList<qint64>& neighbours) {
    QHash<qint64, QJsonArray> present;
    for (const qint64 owner : neighbours)
        for (const QVariantMap& room : database.rows("SELECT id FROM rooms WHERE owner_id = ?", {owner})) {
            const qint64 id = room["id"].toLongLong();
            // The id decides how many guests there are, from 0 to 4, and who they are. Room 13 has
            // three: with four neighbours, those at indexes 1, 2 and 3. Four neighbours are enough
            // for nobody to appear twice in a room.
            for (qint64 guest = 0; guest < id % 5; ++guest) {
                const QVariantMap user =
                    database.row("SELECT id, username, avatar_url FROM users WHERE id = ?",
                                 {neighbours[(id + guest) % neighbours.size()]});
                present[id].append(QJsonObject::fromVariantMap(user));
            }
        }
    // Wraps the function that is set at this moment, so the real one has to be in place before;
    // assigning another later would drop the invented guests. As soon as somebody is really in a
    // room, the real list replaces them entirely. Names and pictures are those read above and do
    // not follow later changes.
    rooms.onlineUsers = [really = rooms.onlineUsers, present](qint64 room) {
        const QJsonArray users = really(room);
        return users.isEmpty() ? present.value(room) : users;
    };
}

} // namespace

QStringList demoNeighbours() { return {"ahang", "linlin", "moon", "dashu"}; }

void addDemoRooms(Database& database, Rooms& rooms, Screenings& screenings, qint64 demo,
                  const QList<qint64>& neighbours, const QString& origin) {
    // A room of the first neighbour stands for the whole set, so the list of neighbours must not
    // be empty.
    if (database.row("SELECT id FROM rooms WHERE owner_id = ?", {neighbours.first()}).isEmpty()) {
        for (const DemoRoom& room : ownRooms) {
            const QString code = rooms.add(demo, recordOf(room, origin, true));
            // The age is set after the room has been added, because recordOf() does not carry it.
            database.run("UPDATE rooms SET updated_at = ? WHERE room_code = ?",
                         {hoursAgo(room.hoursAgo), code});
        }
        QString firstCode;
        for (qsizetype index = 0; const DemoRoom& room : publicRooms) {
            const QString code =
                rooms.add(neighbours[index++ % neighbours.size()], recordOf(room, origin, false));
            if (firstCode.isEmpty())
                firstCode = code;
        }
        addScreenings(screenings, firstCode, origin);
        addReports(database, demo, neighbours.last(), firstCode);
    }
    // Outside the check, since the guests are not stored and would be gone after a restart.
    addPresence(database, rooms, neighbours);
}

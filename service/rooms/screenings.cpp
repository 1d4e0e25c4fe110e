/*
 * Keeps the screenings and once a second brings their rooms in line with the timetable. A row
 * holds the screening as JSON text, a copy of its source room's content and the code of the room
 * in which it is shown. From `open_at` until `end_at`, `show` sees to it that the room exists and
 * runs; outside that time the room is deleted as soon as it is empty. What administrators send
 * passes `checked`, is stored and is followed by `keepTime`, so it takes effect without waiting
 * for the next tick. Times are stored as ISO text in UTC.
 */
#include "service/rooms/screenings.h"

#include "service/accounts/admin_routes.h"
#include "service/common/shown_text.h"

#include <QDateTime>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QUrl>

namespace {

const QStringList times{"open_at", "start_at", "end_at"};
constexpr int seats = 200;

QDateTime timeOf(const QJsonObject& record, const QString& key) {
    return QDateTime::fromString(record[key].toString(), Qt::ISODate);
}

/// Moves one that is repeated daily on to the day on which it comes next.
void moveToNextDay(QJsonObject& record, const QDateTime& now) {
    const QDateTime end = timeOf(record, "end_at");
    if (!record["daily_repeat"].toBool() || !end.isValid() || end >= now)
        return;
    // Whole days that have passed, plus one. An end 25 hours ago gives 90000 / 86400 + 1 = 2 days
    // and so lies 23 hours ahead. All three times move by the same number, which keeps the
    // distances between them.
    const qint64 days = end.secsTo(now) / 86400 + 1;
    for (const QString& key : times)
        record[key] = timeOf(record, key).addDays(days).toString(Qt::ISODate);
}

bool isOver(const QJsonObject& record, const QDateTime& now) { return timeOf(record, "end_at") <= now; }

QString text(const QJsonObject& object) { return QJsonDocument(object).toJson(QJsonDocument::Compact); }

QJsonObject objectIn(const QVariant& text) {
    return QJsonDocument::fromJson(text.toString().toUtf8()).object();
}

// Id and room code come from the columns and win over the text. The move to the next day happens
// at each reading and is not written back, so the row keeps its first dates.
QJsonObject recordIn(const QVariantMap& row, const QDateTime& now) {
    QJsonObject record = objectIn(row["record"]);
    record["id"] = row["id"].toLongLong();
    record["room_code"] = row["room_code"].toString();
    moveToNextDay(record, now);
    return record;
}

/// A video of bilibili plays from addresses that run out, so the members of the room find their own.
QJsonObject filmAt(const QString& address, const QString& name) {
    // A bare video number is turned into the address of its page, so that both ways of writing it
    // go on alike.
    static const QRegularExpression number("^BV[0-9A-Za-z]{10}$");
    const QString page =
        number.match(address).hasMatch() ? "https://www.bilibili.com/video/" + address : address;
    const QString host = QUrl(page).host();
    // The dot put before the host lets the bare domain match as well as its subdomains, but not
    // another name that merely ends in the same letters.
    const bool isBilibili = host == "b23.tv" || ('.' + host).endsWith(".bilibili.com");
    const QString video = isBilibili ? "bilibili://" + page.section('/', -1) : address;
    return {{"video_url", video},
            {"video_urls", QJsonArray{QJsonObject{{"name", name}, {"url", video}}}},
            {"tag", isBilibili ? "bilibili" : ""},
            {"base_url", isBilibili ? QJsonArray{page} : QJsonArray()}};
}

} // namespace

Screenings::Screenings(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts,
                       Rooms& rooms, RoomSockets& sockets, BotSettings& bots)
    : database_(database)
    , sessions_(sessions)
    , accounts_(accounts)
    , rooms_(rooms)
    , sockets_(sockets)
    , bots_(bots) {
    // The update after this runs at every start. It searches for the name together with its
    // quotes, which does not occur within "source_room_code", so a second run changes nothing.
    database_.table("screenings", {"id INTEGER PRIMARY KEY AUTOINCREMENT", "record TEXT NOT NULL",
                                   "source_room TEXT", "room_code TEXT"});
    // In older files a screening was held in somebody's room.
    database_.run(R"(UPDATE screenings SET record = replace(record, '"room_code"', '"source_room_code"'))");
    server.route("GET", "/api/screenings", this, &Screenings::list);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/admin/screenings", this, &Screenings::everyOne);
    administration.add("POST", "/api/admin/screenings", this, &Screenings::create);
    administration.add("PUT", "/api/admin/screenings/{}", this, &Screenings::change);
    QObject::connect(&second_, &QTimer::timeout, [this] { keepTime(); });
    second_.start(1000);
}

// Copies what the source room plays at this moment, for the time when that room is gone. An
// unknown or empty code leaves the copy empty. `room_code` stays unset until `show` makes the
// room.
qint64 Screenings::add(const QJsonObject& record) {
    const QVariantMap source = roomOf(record["source_room_code"].toString());
    return database_.run("INSERT INTO screenings (record, source_room) VALUES (?, ?)",
                         {text(record), source["content"].toString()});
}

void Screenings::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    // A column's name cannot be bound as a value, so it is put into the statement; it comes from
    // this fixed list alone.
    for (const char* column : {"record", "source_room"})
        database_.run(QStringLiteral("UPDATE screenings SET %1 = replace(%1, ?, ?)").arg(column),
                      {oldOrigin + "/media/", newOrigin + "/media/"});
}

QList<QJsonObject> Screenings::records() const {
    const QDateTime now = QDateTime::currentDateTimeUtc();
    QList<QJsonObject> records;
    for (const QVariantMap& row : database_.rows("SELECT * FROM screenings"))
        records.append(recordIn(row, now));
    // False sorts before true, so those still to come or running stand first and the finished ones
    // last, each group by its start. One `now` for all keeps the order consistent during the sort.
    std::ranges::sort(records, {}, [&now](const QJsonObject& record) {
        return std::pair(isOver(record, now), timeOf(record, "start_at"));
    });
    return records;
}

Reply Screenings::list(Request request) {
    sessions_.user(request);
    QJsonArray screenings;
    for (QJsonObject record : records()) {
        if (isOver(record, QDateTime::currentDateTimeUtc()))
            continue;
        // Takes out the film's address, the source and the bot. `room_code` stays, as it is what a
        // viewer enters by.
        for (const char* key : {"video_url", "source_room_code", "bot_user_id"})
            record.remove(QLatin1String(key));
        screenings.append(record);
    }
    return QJsonObject{{"screenings", screenings}};
}

Reply Screenings::everyOne(Request) {
    QJsonArray screenings;
    for (const QJsonObject& record : records())
        screenings.append(record);
    return QJsonObject{{"screenings", screenings}};
}

// Builds the record from the fields named here, so whatever else the body holds is dropped. It
// writes nothing itself, and callers store its result only when it has not thrown.
QJsonObject Screenings::checked(const Request& request) const {
    const QJsonObject body = request.json();
    QJsonObject record{{"daily_repeat", body["daily_repeat"].toBool()}, {"bot_user_id", body["bot_user_id"]}};
    for (const char* key : {"title", "description", "cover_url", "video_url", "source_room_code"})
        record[QLatin1String(key)] = body[QLatin1String(key)].toString().trimmed();
    // It becomes a room's.
    shownText(record["title"].toString(), 200, QStringLiteral("放映标题"));
    for (const QString& key : times)
        record[key] = timeOf(body, key).toUTC().toString(Qt::ISODate);
    const QDateTime start = timeOf(record, "start_at");
    // Opening and start may be the same moment, but the end has to be later: 19:30, 20:00, 22:00
    // passes, three times 20:00 does not.
    if (!(timeOf(record, "open_at") <= start && start < timeOf(record, "end_at")))
        throw Refusal(400, QStringLiteral("放映要先入场、再开播、后结束"));

    // A missing id reads as 0 and means a screening without a bot.
    if (const auto bot = record["bot_user_id"].toInteger(); bot != 0 && !bots_.account(bot))
        throw Refusal(400, QStringLiteral("没有这个 Bot，或已停用"));

    const QString source = record["source_room_code"].toString();
    if (source.isEmpty()) {
        if (record["title"].toString().isEmpty() || record["video_url"].toString().isEmpty())
            throw Refusal(400, QStringLiteral("请填写放映标题与视频链接"));
        return record;
    }
    const QVariantMap room = roomOf(source);
    if (room.isEmpty())
        throw Refusal(404, QStringLiteral("来源房间不存在"));
    // What opens a drive for the friends in a private room is not for everybody.
    if (room["is_private"].toBool())
        rooms_.enter(source, sessions_.user(request).id);
    // Filled in once and then stored, so a later change of the room's name or picture does not
    // reach the screening. The film itself is read anew by `filmOf`.
    if (record["title"].toString().isEmpty())
        record["title"] = room["name"].toString();
    if (record["cover_url"].toString().isEmpty())
        record["cover_url"] = objectIn(room["content"])["video_avatar"].toString();
    return record;
}

Reply Screenings::create(Request request) {
    const qint64 id = add(checked(request));
    keepTime();
    return QJsonObject{{"id", id}};
}

Reply Screenings::change(Request request) {
    const QString id = request.arguments[0];
    const QString find = "SELECT * FROM screenings WHERE id = ?";
    const QVariantMap before = database_.row(find, {id});
    if (before.isEmpty())
        throw Refusal(404, QStringLiteral("放映不存在"));
    const QJsonObject record = checked(request);
    // Leaves `room_code` alone, so a room that is already open stays the one for this screening.
    database_.run("UPDATE screenings SET record = ?, source_room = ? WHERE id = ?",
                  {text(record), roomOf(record["source_room_code"].toString())["content"].toString(), id});
    // Those who sit there already see the new film.
    QJsonObject film = filmOf(database_.row(find, {id}), record);
    const QJsonObject old = filmOf(before, objectIn(before["record"]));
    // Only what differs is passed on; a new cover alone leaves just `video_avatar`. `filmOf` sets
    // `current_time` to 0 on both sides, so it drops out here and does not throw the viewers back
    // to the beginning. `keys` gives a copy, which allows removing during the loop.
    for (const QString& key : film.keys())
        if (film[key] == old[key])
            film.remove(key);
    // An id of 0 means that no room is open; then the stored row is enough.
    if (const qint64 room = roomOf(before["room_code"].toString())["id"].toLongLong(); room != 0) {
        if (!film.isEmpty())
            rooms_.apply(room, film);
        // Only for another bot, so that the present one is not sent out and let in again at every
        // edit.
        if (objectIn(before["record"])["bot_user_id"] != record["bot_user_id"])
            seatBot(room, record);
    }
    keepTime();
    return QJsonObject{{"id", id.toLongLong()}};
}

void Screenings::keepTime() {
    const QDateTime now = QDateTime::currentDateTimeUtc();
    // Each row has its own try, so one that fails is logged and the others still get their turn.
    for (const QVariantMap& row : database_.rows("SELECT * FROM screenings"))
        try {
            const QJsonObject record = recordIn(row, now);
            const qint64 room = roomOf(row["room_code"].toString())["id"].toLongLong();
            // The opening second belongs to the screening, the end does not. Afterwards a room
            // with people in it stays, and a later tick deletes it once they have left. A daily
            // one has by then moved on to its next opening, so it takes the same branch.
            if (timeOf(record, "open_at") <= now && !isOver(record, now))
                show(row, record, now);
            else if (room != 0 && sockets_.isEmpty(room))
                rooms_.erase(room);
        } catch (const std::exception& error) {
            qCritical().noquote() << "screening" << row["id"].toString() << "failed:" << error.what();
        }
}

void Screenings::show(const QVariantMap& row, const QJsonObject& record, const QDateTime& now) {
    const User host = this->host();
    QString code = row["room_code"].toString();
    // Runs every second, but makes a room only when the stored code leads to none: the first time,
    // or after the room was deleted. The new code is stored at once, since the next tick would
    // otherwise make another room.
    if (roomOf(code).isEmpty()) {
        QJsonObject room = filmOf(row, record);
        room["is_private"] = false;
        room["max_members"] = seats;
        code = rooms_.add(host.id, room);
        database_.run("UPDATE screenings SET room_code = ? WHERE id = ?", {code, row["id"]});
    }
    const qint64 room = roomOf(code)["id"].toLongLong();
    // The last value is the time since the start in milliseconds, negative while people are still
    // coming in: at 19:45 for a start at 20:00 it is -900000.
    if (sockets_.project(room, host, timeOf(record, "start_at").msecsTo(now)))
        seatBot(room, record);
}

// Clears the seat first, so a change of bot does not put a second one beside the first. When
// `account` gives none, the seat stays empty.
void Screenings::seatBot(qint64 room, const QJsonObject& record) {
    sockets_.sendAway(room);
    if (const auto bot = bots_.account(record["bot_user_id"].toInteger()))
        sockets_.letIn(room, *bot);
}

QJsonObject Screenings::filmOf(const QVariantMap& row, const QJsonObject& record) const {
    const QString title = record["title"].toString();
    const QString source = record["source_room_code"].toString();
    // Holds only without a source room; with one, that room's content replaces it whole.
    QJsonObject film = filmAt(record["video_url"].toString(), title);
    if (!source.isEmpty()) {
        // As it is by now; its addresses may be new ones. If it is gone, what it played is still known.
        const QVariantMap room = roomOf(source);
        film = objectIn(room.isEmpty() ? row["source_room"] : room["content"]);
    }
    // Title and cover are the screening's own, whatever the source says. `name` is what
    // `Rooms::add` needs for the room. The time starts at 0, so how far the source room has
    // watched is not taken over, while its episode is.
    film["name"] = title;
    film["video_name"] = title;
    film["video_avatar"] = record["cover_url"];
    film["current_time"] = 0;
    return film;
}

// One account owns all these rooms. It is known by its fixed e-mail, so the first call makes it
// and later ones find it.
User Screenings::host() const {
    const QString email = "screenings@kivora.invalid";
    const QVariantMap known = database_.row("SELECT id, username FROM users WHERE email = ?", {email});
    if (!known.isEmpty())
        return {.id = known["id"].toLongLong(), .username = known["username"].toString()};
    // Somebody may have this name already, so dots are added until it is free.
    QString name = QStringLiteral("官方放映厅");
    while (!database_.row("SELECT id FROM users WHERE username = ?", {name}).isEmpty())
        name += QStringLiteral("·");
    // No password fits an empty hash.
    return {.id = accounts_.add(name, email, ""), .username = name};
}

// Gives an empty row for an unknown code, where `Rooms` would refuse. The id read from it is 0,
// which no room has, and callers test for that. It finds private rooms too, so whoever shows the
// content has to check that first.
QVariantMap Screenings::roomOf(const QString& code) const {
    return database_.row("SELECT id, name, content, is_private FROM rooms WHERE room_code = ?", {code});
}

/*
 * Serves the rooms over HTTP and keeps them in two tables. A room's columns hold what the service
 * itself says, its `content` holds the film as JSON text, and memberships have rows of their own.
 * Save for the invitation page, a handler first takes the user from `sessions_`. Answers about a
 * room come from `record`, which lays the columns and what `onlineUsers` and `placeNow` report
 * over the content; whoever is no member gets the smaller card. Changes are written first and
 * announced afterwards through `changed`, `removed` or `left`, so a listener that reads the room
 * finds its new state.
 */
#include "service/rooms/rooms.h"

#include "service/accounts/admin_routes.h"
#include "service/common/shown_text.h"

#include <QJsonDocument>
#include <QUrl>

#include <sodium.h>

namespace {

constexpr int defaultLimit = 10;
constexpr int longestName = 200;

// Ends in a space, so a WHERE or an ORDER BY can follow directly. Both joined tables have an `id`,
// so conditions have to say `rooms.id`. The members are counted in a subquery, which keeps it at
// one row per room.
const QString selectRooms =
    "SELECT rooms.*, owner.username AS owner_username, owner.avatar_url AS owner_avatar_url, "
    "(SELECT count(*) FROM room_members WHERE room_id = rooms.id) AS current_members "
    "FROM rooms JOIN users AS owner ON owner.id = rooms.owner_id ";

/// What the service itself says about a room; a client's text under these names is dropped.
bool isOwnField(const QString& name) {
    // `record` writes every one of these itself, over whatever the content holds. `isPublicField`
    // builds on this list, so a name added here is shown to everybody as well.
    static const QStringList names = {
        "id",           "room_code",          "owner_id",      "owner_username",  "owner_avatar_url",
        "name",         "is_private",         "max_members",   "current_members", "is_online",
        "online_users", "online_users_count", "episode_count", "created_at",      "updated_at"};
    return names.contains(name);
}

/// What else everybody may know of a room. Each source adds fields of its own, so all others stay inside.
bool isPublicField(const QString& name) {
    // `video_url` and `video_urls` are absent, so no address of the film gets onto a card by this
    // way; `cardOf` puts in bare episode names instead.
    static const QStringList names = {"tag", "video_name", "video_avatar", "current_episode", "current_time"};
    return isOwnField(name) || names.contains(name);
}

/// The rest, which describes the video, is kept as it came: every source has fields of its own.
void takeContent(QJsonObject& content, const QJsonObject& body) {
    // Fields that the body leaves out keep their old value, so a change may send just what is new.
    for (auto field = body.begin(); field != body.end(); ++field)
        if (!isOwnField(field.key()))
            content[field.key()] = *field;
    // The result is dropped: the content keeps the text as it came, and the call matters only for
    // what it refuses. A field that was not sent arrives as an empty text.
    for (const char* name : {"tag", "video_name"})
        shownText(body[QLatin1String(name)].toString(), longestName, QStringLiteral("影片名"));
    // Replaces the raw value that the loop has just copied. Without the condition, a change of
    // something else would blank the stored picture.
    if (body.contains("video_avatar"))
        content["video_avatar"] = webAddressIn(body["video_avatar"].toString());
}

// Text that holds no JSON object gives an empty one instead of an error, so readers end up with
// zeros and empty texts.
QJsonObject contentOf(const QVariantMap& room) {
    return QJsonDocument::fromJson(room["content"].toString().toUtf8()).object();
}

/// Whether a room goes on with the film that it was at. Addresses run out and are renewed, so where the film
/// comes from decides; only where one of them does not say that, the addresses do.
bool goesOn(const QJsonObject& before, const QJsonObject& now) {
    // An index outside the list gives an undefined value and so an empty text, which leaves the
    // decision to the addresses.
    const auto source = [](const QJsonObject& content) {
        return listOf(content["base_url"]).at(content["current_episode"].toInt()).toString();
    };
    // Where the episode does not exist or has no `url`, the room's single `video_url` stands in
    // for it.
    const auto address = [](const QJsonObject& content) {
        const QJsonValue episode = listOf(content["video_urls"]).at(content["current_episode"].toInt());
        return episode["url"].toString(content["video_url"].toString());
    };
    // If the room was at episode 0 of [p1] and is now at episode 1 of [p0, p1], both sides give
    // p1: the film goes on though its index moved.
    return source(before).isEmpty() || source(now).isEmpty() ? address(before) == address(now)
                                                             : source(before) == source(now);
}

// Milliseconds become seconds with a fraction: 90500 is stored as 90.5. Dividing whole numbers
// would lose the half second. `savedPlace` turns it back.
void setPlace(QJsonObject& content, Rooms::Place place) {
    content["current_episode"] = place.episode;
    content["current_time"] = double(place.positionMs) / 1000;
}

// Trimmed before the test, so a name of blanks alone is refused too. Callers build it before they
// write, so a refusal leaves the tables as they were.
QString nameIn(const QJsonObject& body) {
    const QString name = body["name"].toString().trimmed();
    if (name.isEmpty())
        throw Refusal(400, QStringLiteral("房间名称不能为空"));
    return shownText(name, longestName, QStringLiteral("房间名称"));
}

// Takes true and the number 1. All else is false, the text "true" and the number 2 included.
bool truth(const QJsonValue& value) { return value.toBool() || value.toInt() == 1; }

// A limit that is missing, a text, a fraction, zero or negative becomes 10. There is no upper
// bound.
int limitIn(const QJsonObject& body) {
    const int limit = body["max_members"].toInt();
    return limit > 0 ? limit : defaultLimit;
}

QString text(const QJsonObject& object) { return QJsonDocument(object).toJson(QJsonDocument::Compact); }

/// Everybody in the room gets all of it. What was larger already may stay so.
void refuseTooLarge(const QJsonObject& content, const QJsonObject& before = {}) {
    constexpr qsizetype mostText = 4'000'000;
    constexpr qsizetype mostEpisodes = 10'000;
    const auto episodesOf = [](const QJsonObject& room) { return listOf(room["video_urls"]).size(); };
    // Sizes are counted in characters of the compact JSON. A new room compares with an empty
    // `before`, so the two constants hold. A room already stored with 12'000 episodes may be saved
    // with 12'000 again, but not with 12'001.
    if (text(content).size() > std::max(mostText, text(before).size()) ||
        episodesOf(content) > std::max(mostEpisodes, episodesOf(before)))
        throw Refusal(413, QStringLiteral("播放列表过长"));
}

/// Without what nobody sees, and what takes six times its room on the way.
QString withoutControls(QString text) {
    // JSON writes a character such as U+0001 as a backslash, a u and four digits. Line breaks and
    // tabs are of this category and go as well.
    return text.removeIf([](QChar letter) { return letter.category() == QChar::Other_Control; });
}

/// Enough for a card that says which episode a room is at.
QJsonArray namesOf(const QJsonArray& episodes) {
    // The first 1000 keep their order and index, so `current_episode` still finds its name among
    // them. Each name is cut to 200 before it is searched for control characters, which bounds the
    // work for a long one.
    constexpr qsizetype most = 1000;
    QJsonArray names;
    for (qsizetype i = 0; i < std::min(episodes.size(), most); ++i)
        names.append(
            QJsonObject{{"name", withoutControls(episodes[i]["name"].toString().left(longestName))}});
    return names;
}

/// What everybody may see of a room.
QJsonObject cardOf(const QJsonObject& room) {
    // As `video_urls` is no public field, the loop below cannot put the full list back over these
    // names.
    QJsonObject card{{"video_urls", namesOf(listOf(room["video_urls"]))}};
    for (auto field = room.begin(); field != room.end(); ++field)
        if (isPublicField(field.key()))
            card[field.key()] = *field;
    return card;
}

/// As many rooms as clients take, from the first on. None may fill the list alone: a card needs little, and
/// does without the names of its episodes.
QJsonArray cardsThatFit(const QJsonArray& rooms) {
    constexpr qsizetype mostOfOne = 64'000;
    qsizetype left = 8'000'000;
    QJsonArray cards;
    for (const QJsonValue& room : rooms) {
        QJsonObject card = room.toObject();
        // Holds the card by reference, so each call measures it as it is at that moment, also
        // after its names are gone.
        const auto size = [&card] { return QJsonDocument(card).toJson(QJsonDocument::Compact).size(); };
        if (size() > mostOfOne)
            card["video_urls"] = QJsonArray();
        // A card that is too large even without names is passed over and the next one gets its
        // turn, whereas a spent total ends the list.
        if (size() > mostOfOne)
            continue;
        // At 64'000 bytes at most for one card, at least 125 cards fit into the 8'000'000. One
        // that uses up the rest exactly is still taken.
        left -= size();
        if (left < 0)
            break;
        cards.append(card);
    }
    return cards;
}

} // namespace

Rooms::Rooms(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("rooms",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "room_code TEXT NOT NULL UNIQUE",
                     "owner_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE", "name TEXT NOT NULL",
                     "is_private INTEGER NOT NULL", "max_members INTEGER NOT NULL", "content TEXT NOT NULL",
                     "created_at TEXT NOT NULL", "updated_at TEXT NOT NULL"});
    // `erase` deletes only the room's row and leaves the memberships to the cascade. The primary
    // key keeps anybody from being a member twice.
    database_.table("room_members", {"room_id INTEGER NOT NULL REFERENCES rooms(id) ON DELETE CASCADE",
                                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                     "PRIMARY KEY (room_id, user_id)"});
    server.route("POST", "/rooms/", this, &Rooms::create);
    server.route("GET", "/rooms/", this, &Rooms::list);
    server.route("GET", "/rooms_new/", this, &Rooms::listSlim);
    AdminRoutes(server, sessions).add("GET", "/room/active", this, &Rooms::listActive);
    server.route("GET", "/api/social/users/{}/rooms", this, &Rooms::listPublicOf);
    server.route("GET", "/rooms/{}", this, &Rooms::details);
    // `join` has two overloads, so the types are spelled out to pick the one that takes a request.
    server.route<Rooms, Reply>("POST", "/rooms/{}/join", this, &Rooms::join);
    server.route("POST", "/rooms/{}/leave", this, &Rooms::leave);
    server.route("PUT", "/rooms/{}", this, &Rooms::change);
    server.route("PUT", "/rooms/{}/import", this, &Rooms::import);
    server.route("DELETE", "/rooms/{}", this, &Rooms::remove);
    server.route("GET", "/r/{}", this, &Rooms::invitation);
}

// The defaults go in first and the body over them, so these four fields exist whatever the client
// leaves out. All refusals come before the first INSERT or while its values are built. The owner
// becomes a member at once, as `details` and `recordFor` ask for membership and not for ownership.
QString Rooms::add(qint64 ownerId, const QJsonObject& body, QString code) {
    QJsonObject content{{"video_url", ""}, {"video_avatar", ""}, {"current_episode", 0}, {"current_time", 0}};
    takeContent(content, body);
    refuseTooLarge(content);
    const QString taken = "SELECT id FROM rooms WHERE room_code = ?";
    // Draws from 100000 to 999999, so a code has six digits, until one is free. A code given by
    // the caller is kept only if no room has it; callers therefore go on with the code that is
    // returned.
    while (code.isEmpty() || !database_.row(taken, {code}).isEmpty())
        code = QString::number(100000 + randombytes_uniform(900000));
    const qint64 id = database_.run("INSERT INTO rooms (room_code, owner_id, name, is_private, max_members, "
                                    "content, created_at, updated_at) "
                                    "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                                    {code, ownerId, nameIn(body), truth(body["is_private"]), limitIn(body),
                                     text(content), timeText(), timeText()});
    database_.run("INSERT INTO room_members (room_id, user_id) VALUES (?, ?)", {id, ownerId});
    return code;
}

// The code is enough to get in, whether the room is private or not. Whoever is a member already
// passes before the limit is looked at, so joining again succeeds quietly even when the room is
// full.
void Rooms::join(const QString& code, qint64 userId) {
    const QVariantMap found = room(code);
    const qint64 id = found["id"].toLongLong();
    if (isMember(id, userId))
        return;
    // The owner counts too, since `add` made him a member: with a limit of 10, nine others fit.
    if (found["current_members"].toInt() >= found["max_members"].toInt())
        throw Refusal(403, QStringLiteral("房间已满"));
    database_.run("INSERT INTO room_members (room_id, user_id) VALUES (?, ?)", {id, userId});
}

// Works on the stored JSON text, whatever field an address stands in. The "/media/" behind the
// origin makes the port match as a whole: an origin that ends in :80 does not hit one that ends in
// :8080. Neither `updated_at` nor the listeners notice.
void Rooms::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    database_.run("UPDATE rooms SET content = replace(content, ?, ?)",
                  {oldOrigin + "/media/", newOrigin + "/media/"});
}

Reply Rooms::create(Request request) {
    const User user = sessions_.user(request);
    return record(room(add(user.id, request.json())));
}

Reply Rooms::list(Request request) { return lists(sessions_.user(request), false); }

Reply Rooms::listSlim(Request request) { return lists(sessions_.user(request), true); }

Reply Rooms::listActive(Request request) {
    const User user = sessions_.user(request);
    QJsonArray active;
    // An administrator who is no member gets a card here. `is_online` is among the public fields,
    // so the test works on either form.
    for (const QVariantMap& row : database_.rows(selectRooms))
        if (const QJsonObject one = recordFor(user, row); one["is_online"].toBool())
            active.append(one);
    return QJsonObject{{"active_rooms", active}};
}

// Gives cards even to a reader who is a member, as it calls `cardOf` directly and not `recordFor`.
// The room's id settles the order where two times are equal.
Reply Rooms::listPublicOf(Request request) {
    sessions_.user(request);
    QJsonArray rooms;
    for (const QVariantMap& row : database_.rows(
             selectRooms + "WHERE owner_id = ? AND NOT is_private ORDER BY updated_at DESC, rooms.id",
             {request.arguments[0].toLongLong()}))
        rooms.append(cardOf(record(row)));
    return QJsonObject{{"rooms", cardsThatFit(rooms)}};
}

// A private room is refused to those outside it, while a public one is shown to them as a card.
Reply Rooms::details(Request request) {
    const User user = sessions_.user(request);
    const QVariantMap found = find(request.arguments[0], user.id);
    if (found["is_private"].toBool() && !isMember(found["id"].toLongLong(), user.id))
        throw Refusal(403, QStringLiteral("您不在该房间中"));
    return recordFor(user, found);
}

Reply Rooms::join(Request request) {
    const qint64 user = sessions_.user(request).id;
    // The row is not needed here. This lookup counts a wrong code against the user, which the one
    // inside the other `join` does not.
    find(request.arguments[0], user);
    join(request.arguments[0], user);
    return QJsonObject{{"message", QStringLiteral("加入成功")}};
}

Reply Rooms::leave(Request request) {
    const User user = sessions_.user(request);
    const QVariantMap found = find(request.arguments[0], user.id);
    // The owner can delete his room but not leave it, so it keeps him as a member.
    if (found["owner_id"].toLongLong() == user.id)
        throw Refusal(400, QStringLiteral("房主不能退出自己的房间"));
    if (!isMember(found["id"].toLongLong(), user.id))
        throw Refusal(400, QStringLiteral("您不在该房间中"));
    // The row goes before `left` is called, so a listener that asks `enter` by then is refused for
    // this user.
    database_.run("DELETE FROM room_members WHERE room_id = ? AND user_id = ?", {found["id"], user.id});
    left(found["id"].toLongLong(), user.id);
    return QJsonObject{{"message", QStringLiteral("已退出房间")}};
}

Reply Rooms::change(Request request) {
    apply(ownRoom(request)["id"].toLongLong(), request.json());
    return record(room(request.arguments[0]));
}

// The listeners get the changes as they were sent, not the merged content. `source` goes into that
// message only and is not stored. An unknown room throws in `roomWhere`, before anything is saved
// or announced.
void Rooms::apply(qint64 roomId, const QJsonObject& changes, const QString& source) {
    save(roomWhere("rooms.id = ?", roomId), changes);
    QJsonObject news = changes;
    if (!source.isEmpty())
        news["source"] = source;
    changed(roomId, news);
}

Reply Rooms::import(Request request) {
    const QVariantMap found = ownRoom(request);
    QJsonObject body = request.json();
    // Whoever only adds episodes or puts them in order goes on watching.
    const QJsonObject before = contentNow(found);
    // Compares before `save` overwrites the old film, and with the live place, which may be ahead
    // of the stored one. A time from the client is replaced in any case: at 754.5 seconds, a
    // reordered list stays at 754.5 and another film starts at 0. As the field is now in the body,
    // `save` leaves it alone and the listeners hear of it.
    body["current_time"] = goesOn(before, body) ? before["current_time"] : 0;
    save(found, body);
    changed(found["id"].toLongLong(), body);
    return record(room(request.arguments[0]));
}

Reply Rooms::remove(Request request) {
    erase(ownRoom(request)["id"].toLongLong());
    return QJsonObject{{"message", QStringLiteral("房间已删除")}};
}

void Rooms::erase(qint64 roomId) {
    // Called for its refusal: without it, `removed` would be announced for a room that does not
    // exist.
    roomWhere("rooms.id = ?", roomId);
    database_.run("DELETE FROM rooms WHERE id = ?", {roomId});
    removed(roomId);
}

// Compares here and not with LIKE, which in SQLite ignores case for ASCII letters only and reads %
// and _ as wildcards. An empty text finds all rooms. `episode_count` stays in the result although
// the playlist goes.
QJsonArray Rooms::find(const QString& text) const {
    QJsonArray found;
    for (const QVariantMap& row : database_.rows(selectRooms + "ORDER BY rooms.id DESC")) {
        const auto holds = [&](const char* key) {
            return row[key].toString().contains(text, Qt::CaseInsensitive);
        };
        if (!holds("name") && !holds("room_code") && !holds("owner_username"))
            continue;
        QJsonObject one = record(row);
        one.remove("video_urls");
        one.remove("headers");
        found.append(one);
    }
    return found;
}

Reply Rooms::invitation(Request request) {
    // The code is not looked up, so the page looks the same for one that no room has. It goes in
    // twice, each time escaped for its place: as HTML in the heading, percent-encoded in the link,
    // whose single quotes `toHtmlEscaped` would leave alone. Passing both to one `arg` fills them
    // in a single pass, so a %2 within the code stays text.
    const QString code = request.arguments[0];
    Reply page;
    page.type = "text/html; charset=utf-8";
    page.body =
        QStringLiteral(
            "<!doctype html><title>Kivora</title><body style='font:20px sans-serif;text-align:center'>"
            "<p>打开 Kivora 输入房间码即可一起看</p><h1>%1</h1>"
            "<a href='kivora://room/%2'>进入房间</a>")
            .arg(code.toHtmlEscaped(), QString::fromLatin1(QUrl::toPercentEncoding(code)))
            .toUtf8();
    return page;
}

// Refuses before it looks, so somebody over the limit does not learn whether even a right code
// exists. A miss is counted and thrown on, so the caller still gets the 404.
QVariantMap Rooms::find(const QString& code, qint64 userId) const {
    wrongCodes_.refuseTooMany(userId);
    try {
        return room(code);
    } catch (const Refusal&) {
        wrongCodes_.count(userId);
        throw;
    }
}

Rooms::Entry Rooms::enter(const QString& code, qint64 userId) const {
    const QVariantMap found = find(code, userId);
    const qint64 id = found["id"].toLongLong();
    if (!isMember(id, userId))
        throw Refusal(403, QStringLiteral("您不在该房间中"));
    return {id, found["owner_id"].toLongLong()};
}

QJsonObject Rooms::record(qint64 roomId) const { return record(roomWhere("rooms.id = ?", roomId)); }

// Does not refuse an unknown room but gives an empty object. It is also the stored content in
// full, with the cookies that `record` takes out.
QJsonObject Rooms::content(qint64 roomId) const {
    return contentOf(database_.row("SELECT content FROM rooms WHERE id = ?", {roomId}));
}

// Seconds become milliseconds, so 90.5 gives 90500. Without saved fields it is episode 0 at 0.
Rooms::Place Rooms::savedPlace(qint64 roomId) const {
    const QJsonObject saved = content(roomId);
    return {saved["current_episode"].toInt(), qint64(saved["current_time"].toDouble() * 1000)};
}

// Reads the content and writes it back whole, so the rest of the film stays. The new `updated_at`
// moves the room up in the lists, but `changed` is not called.
void Rooms::savePlace(qint64 roomId, Place place) {
    QJsonObject saved = content(roomId);
    setPlace(saved, place);
    database_.run("UPDATE rooms SET content = ?, updated_at = ? WHERE id = ?",
                  {text(saved), timeText(), roomId});
}

QVariantMap Rooms::room(const QString& code) const { return roomWhere("room_code = ?", code); }

// The condition becomes part of the SQL, so it has to be fixed text from the code with exactly one
// placeholder; what comes from outside belongs in `value`.
QVariantMap Rooms::roomWhere(const QString& condition, const QVariant& value) const {
    const QVariantMap found = database_.row(selectRooms + "WHERE " + condition, {value});
    if (found.isEmpty())
        throw Refusal(404, QStringLiteral("房间不存在"));
    return found;
}

QVariantMap Rooms::ownRoom(const Request& request) const {
    const User user = sessions_.user(request);
    const QVariantMap found = find(request.arguments[0], user.id);
    if (found["owner_id"].toLongLong() != user.id)
        throw Refusal(403, QStringLiteral("只有房主可以执行此操作"));
    return found;
}

bool Rooms::isMember(qint64 roomId, qint64 userId) const {
    return !database_.row("SELECT 1 FROM room_members WHERE room_id = ? AND user_id = ?", {roomId, userId})
                .isEmpty();
}

void Rooms::save(const QVariantMap& found, const QJsonObject& changes) {
    QJsonObject content = contentOf(found);
    // Has to be read before `takeContent` lays the changes over it, or the comparison below would
    // find no difference.
    const int episode = content.value("current_episode").toInt();
    takeContent(content, changes);
    refuseTooLarge(content, contentOf(found));
    // A time belongs to its episode. In a room at episode 3 and 600 seconds, a change to episode 4
    // alone starts at 0, while one that brings a time of 30 as well starts at 30.
    if (content.value("current_episode").toInt() != episode && !changes.contains("current_time"))
        content["current_time"] = 0;
    // These three are own fields, which `takeContent` skips, so they reach their columns from
    // here. What was not sent is written back as it was read.
    const QVariant name = changes.contains("name") ? nameIn(changes) : found["name"];
    const QVariant isPrivate =
        changes.contains("is_private") ? truth(changes["is_private"]) : found["is_private"];
    const QVariant limit = changes.contains("max_members") ? limitIn(changes) : found["max_members"];
    database_.run("UPDATE rooms SET name = ?, is_private = ?, max_members = ?, content = ?, updated_at = ? "
                  "WHERE id = ?",
                  {name, isPrivate, limit, text(content), timeText(), found["id"]});
}

// Puts the live episode and time into a copy; nothing is stored by this.
QJsonObject Rooms::contentNow(const QVariantMap& room) const {
    QJsonObject content = contentOf(room);
    if (const auto place = placeNow(room["id"].toLongLong()))
        setPlace(content, *place);
    return content;
}

QJsonObject Rooms::record(const QVariantMap& room) const {
    QJsonObject record = contentNow(room);
    // For the service's own renewals, and nobody else.
    record.remove("bilibili_cookies");
    const QJsonArray online = onlineUsers(room["id"].toLongLong());
    const qsizetype episodes = record.value("video_urls").toArray().size();
    // Written after the content, so the service's word wins over a field of the same name there.
    for (const char* key : {"id", "room_code", "name", "owner_id", "owner_username", "owner_avatar_url",
                            "max_members", "current_members", "created_at", "updated_at"})
        record[QLatin1String(key)] = QJsonValue::fromVariant(room[key]);
    // SQLite keeps it as 0 or 1, and clients get true or false.
    record["is_private"] = room["is_private"].toBool();
    record["is_online"] = !online.isEmpty();
    record["online_users"] = online;
    record["online_users_count"] = online.size();
    // Without a list, a single `video_url` counts as one episode; with neither it is 0.
    record["episode_count"] = episodes ? episodes : !record.value("video_url").toString().isEmpty();
    return record;
}

QJsonObject Rooms::recordFor(const User& reader, const QVariantMap& room) const {
    const QJsonObject all = record(room);
    return isMember(room["id"].toLongLong(), reader.id) ? all : cardOf(all);
}

QJsonObject Rooms::lists(const User& user, bool slim) const {
    // Binds the user's id once, so the condition has to hold exactly one placeholder. Both calls
    // below get theirs from `mine`.
    const auto records = [&](const QString& condition) {
        QJsonArray list;
        for (const QVariantMap& row :
             database_.rows(selectRooms + condition + " ORDER BY updated_at DESC", {user.id})) {
            QJsonObject one = recordFor(user, row);
            // A card says which episode the room is at.
            if (slim)
                one["video_urls"] = namesOf(listOf(one["video_urls"]));
            list.append(one);
        }
        return list;
    };
    // A room stands in one list only: clients put the two together.
    const QString mine = "rooms.id IN (SELECT room_id FROM room_members WHERE user_id = ?)";
    // Nobody fills the list with his own.
    const QString shown = "rooms.id IN (SELECT id FROM (SELECT id, row_number() OVER (PARTITION BY owner_id "
                          "ORDER BY updated_at DESC) AS place FROM rooms WHERE NOT is_private) "
                          "WHERE place <= 20)";
    // The first list holds every room the user is a member of, public ones included, and only the
    // second is bounded in size. The 20 newest per owner are picked before the user's own are
    // taken out, so of an owner's 25 rooms the 21st does not move up for one that he has joined.
    return {{"private_rooms", records("WHERE " + mine)},
            {"public_rooms", cardsThatFit(records("WHERE " + shown + " AND NOT " + mine))}};
}

// Text that is no JSON list, and a value that is missing, give an empty list.
QJsonArray listOf(const QJsonValue& value) {
    return value.isString() ? QJsonDocument::fromJson(value.toString().toUtf8()).array() : value.toArray();
}

/*
 * Shows a couple what they share: a timeline, favourites and films. Each handler starts with
 * pairOf, which refuses a user without a standing couple, and works from the pair it returns.
 * Moments are rows of their own table, while shared films are worked out from watch_records at
 * each request; timeline merges the two. Addresses of uploaded pictures are stored with a marker,
 * put in by record and replaced again by timeline.
 */
#include "service/people/couple_memories.h"

#include <QJsonDocument>

namespace {

/// Stands for the service's own address in what is kept, since it is another at each start.
const QString ownAddress = QStringLiteral("{origin}");

// Pages count from 1. With 45 entries, page 3 of size 20 starts at index 40 and holds the last
// five; the page after it is empty. A missing page_size reads as 0 and is raised to 1.
QJsonArray pageOf(const QJsonArray& all, const Request& request) {
    const int size = std::clamp(request.query["page_size"].toInt(), 1, 100);
    const int start = (std::max(1, request.query["page"].toInt()) - 1) * size;
    QJsonArray page;
    for (int index = start; index < std::min(int(all.size()), start + size); ++index)
        page.append(all[index]);
    return page;
}

} // namespace

CoupleMemories::CoupleMemories(HttpServer& server, Database& database, Couples& couples, Pictures& pictures)
    : database_(database)
    , couples_(couples)
    , pictures_(pictures) {
    database_.table("couple_moments", {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                                       "couple_id INTEGER NOT NULL REFERENCES couples(id) ON DELETE CASCADE",
                                       "user_id INTEGER NOT NULL", "photo_url TEXT NOT NULL",
                                       "date TEXT NOT NULL", "caption TEXT NOT NULL"});
    server.route("GET", "/api/social/couple/timeline", this, &CoupleMemories::timeline);
    server.route("POST", "/api/social/couple/moments", this, &CoupleMemories::record);
    server.route("DELETE", "/api/social/couple/moments/{}", this, &CoupleMemories::remove);
    server.route("GET", "/api/social/couple/shared-favorites", this, &CoupleMemories::favorites);
    server.route("GET", "/api/social/couple/shared-movies", this, &CoupleMemories::films);
}

// The photo is stored as given, so the caller has to put the marker in first, as record does. The
// date must be ISO text, because timeline sorts it as text.
void CoupleMemories::addMoment(qint64 coupleId, qint64 userId, const QString& photo, const QString& date,
                               const QString& caption) {
    database_.run("INSERT INTO couple_moments (couple_id, user_id, photo_url, date, caption) "
                  "VALUES (?, ?, ?, ?, ?)",
                  {coupleId, userId, photo, date, caption});
}

QJsonObject CoupleMemories::partnerOf(const Couples::Pair& pair) const {
    return QJsonObject::fromVariantMap(
        database_.row("SELECT username, avatar_url FROM users WHERE id = ?", {pair.partnerId}));
}

// oneFor goes into GROUP BY as it stands and decides what one row means, so it must be column
// names written in the code. If both watched episode 3 on one day and 4 and 5 on the next,
// grouping with watch_date gives two rows; without it there is one, with episode 5 and the later
// day.
QList<QVariantMap> CoupleMemories::filmsOf(const Couples::Pair& pair, const QString& oneFor) const {
    // The table is joined to itself, so a record counts only if the partner has one for the same
    // room, film, episode and day, both with company and not before the couple began. The LEFT
    // JOIN keeps films whose room is gone; owner_id and is_private are then null and read as 0 and
    // false.
    return database_.rows(
        "SELECT mine.room_code, mine.video_name, mine.cover_url, max(mine.episode) AS episode, "
        "max(mine.watch_date) AS day, owner_id, is_private FROM watch_records AS mine "
        "JOIN watch_records AS theirs USING (room_code, video_name, episode, watch_date) "
        "LEFT JOIN rooms USING (room_code) "
        "WHERE mine.user_id = ? AND theirs.user_id = ? AND mine.companion_count > 1 "
        "AND theirs.companion_count > 1 AND watch_date >= ? GROUP BY " +
            oneFor + " ORDER BY day DESC",
        {pair.userId, pair.partnerId, pair.since});
}

Reply CoupleMemories::timeline(Request request) {
    const Couples::Pair pair = couples_.pairOf(request);
    std::vector<QJsonObject> entries;
    // can_delete follows the rule in remove: a moment can be deleted only by the one who recorded
    // it.
    for (const QVariantMap& row :
         database_.rows("SELECT * FROM couple_moments WHERE couple_id = ? ORDER BY id DESC", {pair.id}))
        entries.push_back({{"type", "moment"},
                           {"id", row["id"].toLongLong()},
                           {"can_delete", row["user_id"].toLongLong() == pair.userId},
                           {"photo_url", row["photo_url"].toString().replace(ownAddress, originOf(request))},
                           {"date", row["date"].toString()},
                           {"caption", row["caption"].toString()}});
    for (const QVariantMap& row : filmsOf(pair, "room_code, video_name, watch_date"))
        entries.push_back({{"type", "film"},
                           {"photo_url", row["cover_url"].toString()},
                           {"date", row["day"].toString()},
                           {"caption", QStringLiteral("一起看了《%1》").arg(row["video_name"].toString())}});
    // ISO dates sort as text, here newest first. The sort has to be stable: within a day, moments
    // stay before films and later moments before earlier ones, as they were added.
    std::ranges::stable_sort(entries, std::ranges::greater(),
                             [](const QJsonObject& entry) { return entry["date"].toString(); });
    QJsonArray items;
    for (const QJsonObject& entry : entries)
        items.append(entry);
    return QJsonObject{{"items", items}};
}

Reply CoupleMemories::record(Request request) {
    const Couples::Pair pair = couples_.pairOf(request);
    const QDate day = QDate::fromString(QString::fromUtf8(request.part("moment_date").data), Qt::ISODate);
    if (!day.isValid())
        throw Refusal(422, QStringLiteral("日期不正确"));
    // Comes after the checks of couple and date, so that neither refusal leaves a stored picture
    // behind.
    const QString photo = pictures_.keep(request).replace(originOf(request), ownAddress);
    addMoment(pair.id, pair.userId, photo, day.toString(Qt::ISODate),
              QString::fromUtf8(request.part("caption").data).left(200));
    return QJsonObject{{"message", QStringLiteral("已保存")}};
}

Reply CoupleMemories::remove(Request request) {
    const Couples::Pair pair = couples_.pairOf(request);
    // The same conditions and values serve the query and the delete. A partner's moment gets the
    // same 404 as one that does not exist.
    const QVariantList own{request.arguments[0], pair.id, pair.userId};
    const QString where = " FROM couple_moments WHERE id = ? AND couple_id = ? AND user_id = ?";
    if (database_.row("SELECT 1" + where, own).isEmpty())
        throw Refusal(404, QStringLiteral("记录不存在"));
    database_.run("DELETE" + where, own);
    return QJsonObject{{"message", QStringLiteral("已删除")}};
}

Reply CoupleMemories::favorites(Request request) {
    const Couples::Pair pair = couples_.pairOf(request);
    QJsonArray all;
    int own = 0;
    for (const QVariantMap& row :
         database_.rows("SELECT user_id, record FROM favorites WHERE user_id IN (?, ?) ORDER BY id DESC",
                        {pair.userId, pair.partnerId})) {
        // A record that does not parse gives an empty object; the entry still counts, only without
        // the fields taken from it.
        const QJsonObject record = QJsonDocument::fromJson(row["record"].toByteArray()).object();
        const bool isOwn = row["user_id"].toLongLong() == pair.userId;
        own += isOwn;
        all.append(QJsonObject{{"title", record["title"]},
                               {"image_url", record["imageUrl"]},
                               {"description", record["description"]},
                               {"created_at", record["addTime"]},
                               {"added_by_current_user", isOwn},
                               {"added_by_role", isOwn ? "" : QStringLiteral("TA 收藏")}});
    }
    // Only the list is cut to the page; the counts cover all entries. A title kept by both appears
    // and counts twice.
    return QJsonObject{{"shared_favorites", pageOf(all, request)},
                       {"partner", partnerOf(pair)},
                       {"statistics", QJsonObject{{"current_user_favorites", own},
                                                  {"partner_favorites", all.size() - own},
                                                  {"total_combined", all.size()}}},
                       {"total", all.size()}};
}

Reply CoupleMemories::films(Request request) {
    const Couples::Pair pair = couples_.pairOf(request);
    QJsonArray all;
    for (const QVariantMap& row : filmsOf(pair, "room_code, video_name"))
        all.append(QJsonObject{{"name", row["video_name"].toString()},
                               {"current_episode", row["episode"].toInt()},
                               {"video_avatar", row["cover_url"].toString()},
                               {"is_owner_current_user", row["owner_id"].toLongLong() == pair.userId},
                               {"owner_role", QStringLiteral("TA创建")},
                               {"last_watched_together", row["day"].toString()},
                               {"is_private", row["is_private"].toBool()},
                               {"room_code", row["room_code"].toString()}});
    return QJsonObject{
        {"shared_movies", pageOf(all, request)}, {"partner", partnerOf(pair)}, {"total", all.size()}};
}

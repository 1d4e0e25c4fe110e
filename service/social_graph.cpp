/*
 * Stores who follows whom and who has blocked whom, each as a pair of user ids in a table of its
 * own. Other code can call follow, block and hasBlocked directly, while the routes serve signed-in
 * clients and use the same functions or tables. Direction matters throughout: the first id is the
 * one who acts, the second the one it is done to.
 */
#include "service/social_graph.h"

SocialGraph::SocialGraph(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // The key over both ids allows each pair once, which follow relies on to ignore repetitions.
    // The rows go when either of the two users is deleted.
    database_.table("follows", {"follower_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                "followed_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                "created_at TEXT NOT NULL", "PRIMARY KEY (follower_id, followed_id)"});
    database_.table("blocks", {"user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                               "blocked_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                               "reason TEXT NOT NULL", "created_at TEXT NOT NULL",
                               "PRIMARY KEY (user_id, blocked_id)"});
    server.route("GET", "/api/social/users/{}/following", this, &SocialGraph::following);
    server.route("GET", "/api/social/blacklist/check/{}", this, &SocialGraph::checkBlock);
    // block has two overloads, so the template arguments are needed to pick the one that takes a
    // request.
    server.route<SocialGraph, Reply>("POST", "/api/social/blacklist/block", this, &SocialGraph::block);
    server.route("DELETE", "/api/social/blacklist/unblock/{}", this, &SocialGraph::unblock);
}

void SocialGraph::follow(qint64 userId, qint64 followedId) {
    // Following somebody again changes nothing. The first time stays, and with it the place in the
    // list that following returns.
    database_.run("INSERT OR IGNORE INTO follows (follower_id, followed_id, created_at) VALUES (?, ?, ?)",
                  {userId, followedId, timeText()});
}

void SocialGraph::block(qint64 userId, qint64 blockedId, const QString& reason) {
    // Unlike a follow, a repeated block replaces the row, so the latest reason and time count.
    // Reasons are cut to 200 characters.
    database_.run(
        "INSERT OR REPLACE INTO blocks (user_id, blocked_id, reason, created_at) VALUES (?, ?, ?, ?)",
        {userId, blockedId, reason.left(200), timeText()});
    // Comes after the row is written, so that hasBlocked already tells the new state to whoever
    // reacts to it. It is called for repeated blocks as well.
    blocked(userId, blockedId);
}

bool SocialGraph::hasBlocked(qint64 userId, qint64 blockedId) const {
    return !database_.row("SELECT 1 FROM blocks WHERE user_id = ? AND blocked_id = ?", {userId, blockedId})
                .isEmpty();
}

Reply SocialGraph::following(Request request) {
    sessions_.user(request);
    // A missing or unreadable size counts as 0 and becomes 1; 500 becomes 100. The lower bound
    // also matters to SQLite, where a negative LIMIT means no limit.
    const int size = std::clamp(request.query["page_size"].toInt(), 1, 100);
    const int page = std::max(request.query["page"].toInt(), 1);
    QJsonArray people;
    // The list belongs to the user in the path, not to the one who asks. The id settles the order
    // among equal times, so that pages do not overlap by chance. Page 3 of size 20 skips (3 - 1) *
    // 20 = 40 rows.
    for (const QVariantMap& person :
         database_.rows("SELECT id, username, avatar_url FROM follows JOIN users ON id = followed_id "
                        "WHERE follower_id = ? ORDER BY follows.created_at DESC, id LIMIT ? OFFSET ?",
                        {request.arguments[0].toLongLong(), size, (page - 1) * size}))
        people.append(QJsonObject::fromVariantMap(person));
    return QJsonObject{{"following", people}};
}

Reply SocialGraph::checkBlock(Request request) {
    const qint64 asker = sessions_.user(request).id;
    const qint64 other = request.arguments[0].toLongLong();
    // The same question is asked in both directions, as one can block the other without being
    // blocked in return.
    return QJsonObject{{"they_blocked_me", hasBlocked(other, asker)},
                       {"i_blocked_them", hasBlocked(asker, other)}};
}

Reply SocialGraph::block(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    const qint64 other = body["user_id"].toInteger();
    if (other == user.id)
        throw Refusal(400, QStringLiteral("不能拉黑自己"));
    // Looked up first, so that an unknown id gets a clear 404 and no row is written.
    if (database_.row("SELECT 1 FROM users WHERE id = ?", {other}).isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    block(user.id, other, body["reason"].toString(""));
    return QJsonObject{{"message", QStringLiteral("已拉黑")}};
}

Reply SocialGraph::unblock(Request request) {
    // The first id comes from the session, so people can lift only their own blocks. If there was
    // none, nothing is deleted and the answer is the same.
    database_.run("DELETE FROM blocks WHERE user_id = ? AND blocked_id = ?",
                  {sessions_.user(request).id, request.arguments[0].toLongLong()});
    return QJsonObject{{"message", QStringLiteral("已移除")}};
}

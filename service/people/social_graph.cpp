/*
 * Keeps who follows whom and who has blocked whom, as directed pairs of user ids. The overloads
 * that take ids do the writing; the ones that take a Request find the asker, refuse what is not
 * allowed and then call them. The two tables depend on each other: a block in either direction
 * forbids following, and making a block removes the follows between the two. After that the
 * blocked callback tells other code, such as the private chats, which clear their chat.
 */
#include "service/people/social_graph.h"

#include "service/common/page_of.h"

SocialGraph::SocialGraph(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // The pair is the key, so one person can follow another once, while the opposite direction is
    // a row of its own.
    database_.table("follows", {"follower_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                "followed_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                "created_at TEXT NOT NULL", "PRIMARY KEY (follower_id, followed_id)"});
    database_.table("blocks", {"user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                               "blocked_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                               "reason TEXT NOT NULL", "created_at TEXT NOT NULL",
                               "PRIMARY KEY (user_id, blocked_id)"});
    // follow and block are overloaded, so the template arguments are spelled out to pick the
    // version that takes a Request.
    server.route<SocialGraph, Reply>("POST", "/api/social/users/{}/follow", this, &SocialGraph::follow);
    server.route("DELETE", "/api/social/users/{}/follow", this, &SocialGraph::unfollow);
    // Both lists share one handler, which tells them apart by the last part of the path.
    server.route("GET", "/api/social/users/{}/following", this, &SocialGraph::listFollows);
    server.route("GET", "/api/social/users/{}/followers", this, &SocialGraph::listFollows);
    server.route("GET", "/api/social/blacklist", this, &SocialGraph::listBlocked);
    server.route("GET", "/api/social/blacklist/check/{}", this, &SocialGraph::checkBlock);
    server.route<SocialGraph, Reply>("POST", "/api/social/blacklist/block", this, &SocialGraph::block);
    server.route("DELETE", "/api/social/blacklist/unblock/{}", this, &SocialGraph::unblock);
}

void SocialGraph::follow(qint64 userId, qint64 followedId) {
    // Following again changes nothing, and the first created_at stays.
    database_.run("INSERT OR IGNORE INTO follows (follower_id, followed_id, created_at) VALUES (?, ?, ?)",
                  {userId, followedId, timeText()});
}

void SocialGraph::block(qint64 userId, qint64 blockedId, const QString& reason) {
    // Blocking again replaces the row, so the new reason and time count. A reason longer than 200
    // UTF-16 units is cut, not refused.
    database_.run(
        "INSERT OR REPLACE INTO blocks (user_id, blocked_id, reason, created_at) VALUES (?, ?, ?, ?)",
        {userId, blockedId, reason.left(200), timeText()});
    // Goes both ways: the blocked person also loses the one who blocked him.
    database_.run("DELETE FROM follows WHERE (follower_id = ? AND followed_id = ?) "
                  "OR (follower_id = ? AND followed_id = ?)",
                  {userId, blockedId, blockedId, userId});
    // Called last, when the block is stored and the follows are gone, so a listener finds the
    // final state.
    blocked(userId, blockedId);
}

// Looks in one direction; whoever needs to know about both has to ask twice with the ids swapped.
bool SocialGraph::hasBlocked(qint64 userId, qint64 blockedId) const {
    return !database_.row("SELECT 1 FROM blocks WHERE user_id = ? AND blocked_id = ?", {userId, blockedId})
                .isEmpty();
}

Reply SocialGraph::follow(Request request) {
    const qint64 asker = sessions_.user(request).id;
    const qint64 other = request.arguments[0].toLongLong();
    if (other == asker)
        throw Refusal(400, QStringLiteral("不能关注自己"));
    // Ids that selectDeleted yields are treated as unknown, though they still have a row in users.
    if (database_.row("SELECT 1 FROM users WHERE id = ? AND id NOT IN (" + selectDeleted + ")", {other})
            .isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    // The answer is the same for both directions and does not say who blocked whom.
    if (hasBlocked(other, asker) || hasBlocked(asker, other))
        throw Refusal(403, QStringLiteral("无法关注该用户"));
    follow(asker, other);
    return QJsonObject{{"message", QStringLiteral("关注成功")}};
}

Reply SocialGraph::unfollow(Request request) {
    // Succeeds as well when there was nothing to remove, so repeating the request does no harm.
    database_.run("DELETE FROM follows WHERE follower_id = ? AND followed_id = ?",
                  {sessions_.user(request).id, request.arguments[0].toLongLong()});
    return QJsonObject{{"message", QStringLiteral("取消关注成功")}};
}

Reply SocialGraph::listFollows(Request request) {
    const qint64 asker = sessions_.user(request).id;
    const qint64 owner = request.arguments[0].toLongLong();
    // Either "following" or "followers", as the routes allow. It also names the setting to check
    // and the key of the answer.
    const QString list = request.path.section('/', -1);
    const bool isFollowers = list == "followers";
    // The owner sees his own lists whatever he has set.
    if (owner != asker && !isListPublic(owner, list))
        throw Refusal(403, isFollowers ? QStringLiteral("该用户的粉丝列表不公开")
                                       : QStringLiteral("该用户的关注列表不公开"));
    const PageOf page(request);
    // For the followers of user 7 the rows have followed_id = 7 and the people shown come from
    // follower_id; for those he follows it is the other way round. These fixed column names are
    // joined into the SQL, while the ids are bound.
    const QString shown = isFollowers ? "follower_id" : "followed_id";
    const QString wanted = (isFollowers ? "followed_id" : "follower_id") + QStringLiteral(" = ?");
    QJsonArray people;
    // The asker is bound first, because the EXISTS stands before the WHERE. is_following tells
    // whether the asker, not the owner, follows that person. Ordering by users.id as well keeps
    // pages stable when follows share a time.
    for (const QVariantMap& row : database_.rows(
             "SELECT users.id, username, avatar_url, follows.created_at AS followed_at, "
             "EXISTS (SELECT 1 FROM follows AS mine WHERE mine.follower_id = ? AND mine.followed_id = "
             "users.id) "
             "AS is_following FROM follows JOIN users ON users.id = " +
                 shown + " WHERE " + wanted + " ORDER BY follows.created_at DESC, users.id LIMIT ? OFFSET ?",
             {asker, owner, page.size, page.first()})) {
        QJsonObject person = QJsonObject::fromVariantMap(row);
        // SQLite gives 0 or 1; clients get a JSON boolean.
        person["is_following"] = row["is_following"].toBool();
        people.append(person);
    }
    // Uses the same condition as the list, but without the page limits, so that total_pages can be
    // worked out.
    const int total =
        database_.row("SELECT count(*) AS number FROM follows WHERE " + wanted, {owner})["number"].toInt();
    return QJsonObject{
        {list, people}, {"total", total}, {"page", page.number}, {"total_pages", page.countOf(total)}};
}

Reply SocialGraph::listBlocked(Request request) {
    const PageOf page(request);
    QJsonArray people;
    // id can stand without a table name, since blocks has no such column. It also settles the
    // order of blocks made at the same time.
    for (const QVariantMap& row :
         database_.rows("SELECT id, username, avatar_url, reason FROM blocks JOIN users ON id = blocked_id "
                        "WHERE user_id = ? ORDER BY blocks.created_at DESC, id LIMIT ? OFFSET ?",
                        {sessions_.user(request).id, page.size, page.first()}))
        people.append(QJsonObject::fromVariantMap(row));
    return QJsonObject{{"blocked_users", people}};
}

Reply SocialGraph::checkBlock(Request request) {
    const qint64 asker = sessions_.user(request).id;
    const qint64 other = request.arguments[0].toLongLong();
    return QJsonObject{{"they_blocked_me", hasBlocked(other, asker)},
                       {"i_blocked_them", hasBlocked(asker, other)}};
}

Reply SocialGraph::block(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    // A missing or non-numeric user_id reads as 0.
    const qint64 other = body["user_id"].toInteger();
    if (other == user.id)
        throw Refusal(400, QStringLiteral("不能拉黑自己"));
    // Asks for less than follow does: a row in users is enough, and selectDeleted is not
    // consulted.
    if (database_.row("SELECT 1 FROM users WHERE id = ?", {other}).isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    block(user.id, other, body["reason"].toString(""));
    return QJsonObject{{"message", QStringLiteral("已拉黑")}};
}

Reply SocialGraph::unblock(Request request) {
    // Lifts the asker's own block and nothing else: a block from the other side remains, and
    // neither the removed follows nor the cleared chat come back.
    database_.run("DELETE FROM blocks WHERE user_id = ? AND blocked_id = ?",
                  {sessions_.user(request).id, request.arguments[0].toLongLong()});
    return QJsonObject{{"message", QStringLiteral("已移除")}};
}

/*
 * Serves what users show of themselves and how they find each other: profiles, settings, search,
 * recommendations, rankings, reports and titles. A profile row is made only when there is
 * something to put in it, so queries join it loosely and absent settings count as allowed. Each
 * writer of that table inserts or updates just its own columns, which lets settings, title and
 * activity time change independently. The constructor also hands the social graph two callbacks,
 * through which it asks for the privacy settings kept here.
 */
#include "service/people/people.h"

#include "service/accounts/admin_routes.h"
#include "service/common/page_of.h"
#include "service/common/shown_text.h"

#include <QDate>
#include <QJsonDocument>

namespace {

constexpr int mostTags = 5;
constexpr int mostRanked = 50;
constexpr int mostRecommended = 12;

// What any user may learn of another one. The email is left out on purpose and added only by
// titledSummary().
QJsonObject summary(const QVariantMap& user) {
    return {{"id", user["id"].toLongLong()},
            {"username", user["username"].toString()},
            {"avatar_url", QJsonValue::fromVariant(user["avatar_url"])}};
}

// The left join keeps users who have no profile row yet, and coalesce gives them an empty title in
// place of null. Callers append their own WHERE.
const QString selectTitled = QStringLiteral("SELECT users.*, coalesce(title, '') AS title FROM users "
                                            "LEFT JOIN profiles ON user_id = users.id ");

/// For administrators, who give the titles.
QJsonObject titledSummary(const QVariantMap& user) {
    QJsonObject record = summary(user);
    record["email"] = user["email"].toString();
    record["title"] = user["title"].toString();
    return record;
}

/// The first day that counts for a period; empty for all time.
QString firstDay(const QString& period) {
    const QDate today = QDate::currentDate();
    if (period == "today")
        return today.toString(Qt::ISODate);
    // Weeks start on Monday, which is day 1: on a Wednesday, day 3, this goes back 1 - 3 = -2
    // days.
    if (period == "week")
        return today.addDays(1 - today.dayOfWeek()).toString(Qt::ISODate);
    if (period == "month")
        return QDate(today.year(), today.month(), 1).toString(Qt::ISODate);
    if (period == "all")
        return ""; // a null one would let no day pass
    throw Refusal(422, QStringLiteral("没有这个周期"));
}

} // namespace

People::People(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph)
    : database_(database)
    , sessions_(sessions)
    , graph_(graph) {
    const QString user = "INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE";
    database_.table("profiles", {"user_id INTEGER PRIMARY KEY REFERENCES users(id) ON DELETE CASCADE",
                                 "settings TEXT NOT NULL DEFAULT '{}'", "title TEXT NOT NULL DEFAULT ''",
                                 "last_active_time TEXT"});
    database_.table("activity", {"user_id " + user, "day TEXT NOT NULL", "points INTEGER NOT NULL",
                                 "PRIMARY KEY (user_id, day)"});
    database_.table("user_reports", {"user_id " + user, "reported_id " + user, "reason TEXT NOT NULL",
                                     "created_at TEXT NOT NULL"});
    server.route("GET", "/api/social/users/{}/profile", this, &People::profile);
    server.route("PUT", "/api/social/users/config", this, &People::changeSettings);
    server.route("GET", "/api/social/users/search", this, &People::find);
    server.route("GET", "/api/social/users/recommended", this, &People::recommend);
    server.route("GET", "/api/social/rankings", this, &People::rank);
    server.route("POST", "/api/social/users/{}/report", this, &People::report);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/social/users/titles", this, &People::listTitled);
    administration.add("PUT", "/api/social/users/title", this, &People::giveTitle);
    // Both callbacks hold on to this object, so it has to live as long as the graph may call them.
    // The name of the list is built into the key: "followers" reads "show_followers_list", one of
    // those that changeSettings() accepts. What was never set counts as allowed.
    graph_.isListPublic = [this](qint64 userId, const QString& list) {
        return settingsOf(userId)["show_" + list + "_list"].toBool(true);
    };
    graph_.takesPrivateChats = [this](qint64 userId) {
        return settingsOf(userId)["allow_private_chat"].toBool(true);
    };
}

// Without a profile row the text is empty and so is the object. Callers therefore name the default
// themselves, as in toBool(true).
QJsonObject People::settingsOf(qint64 userId) const {
    const QVariantMap row = database_.row("SELECT settings FROM profiles WHERE user_id = ?", {userId});
    return QJsonDocument::fromJson(row["settings"].toByteArray()).object();
}

Reply People::profile(Request request) {
    const qint64 asker = sessions_.user(request).id;
    // Looking at any profile marks the asker as active. It comes before the query below, so that
    // users who open their own profile get the new time. On conflict only this column changes;
    // settings and title stay.
    database_.run("INSERT INTO profiles (user_id, last_active_time) VALUES (?, ?) "
                  "ON CONFLICT (user_id) DO UPDATE SET last_active_time = excluded.last_active_time",
                  {asker, timeText()});
    const qint64 id = request.arguments[0].toLongLong();
    const QVariantMap user =
        database_.row("SELECT users.*, title, last_active_time, "
                      "(SELECT count(*) FROM follows WHERE follower_id = users.id) AS following, "
                      "(SELECT count(*) FROM follows WHERE followed_id = users.id) AS followers "
                      "FROM users LEFT JOIN profiles ON user_id = users.id WHERE users.id = ?",
                      {id});
    if (user.isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    const auto follows = [this](qint64 from, qint64 to) {
        return !database_.row("SELECT 1 FROM follows WHERE follower_id = ? AND followed_id = ?", {from, to})
                    .isEmpty();
    };
    QJsonObject record = summary(user);
    record["background_url"] = QJsonValue::fromVariant(user["background_url"]);
    record["title"] = user["title"].toString();
    record["last_active_time"] = QJsonValue::fromVariant(user["last_active_time"]);
    record["is_following"] = follows(asker, id);
    // Friends are two who follow each other; one direction alone is just following.
    record["is_friend"] = follows(asker, id) && follows(id, asker);
    record["stats"] = QJsonObject{{"following_count", user["following"].toInt()},
                                  {"followers_count", user["followers"].toInt()}};
    record["config"] = settingsOf(id);
    return record;
}

Reply People::changeSettings(Request request) {
    const qint64 id = sessions_.user(request).id;
    const QJsonObject body = request.json();
    // Starts from the stored settings, so whatever the body doesn't mention keeps its value.
    QJsonObject settings = settingsOf(id);
    if (body.contains("signature"))
        settings["signature"] = shownText(body["signature"].toString(""), 30, QStringLiteral("个性签名"));
    if (body.contains("tags")) {
        QJsonArray tags;
        for (const QJsonValue& tag : body["tags"].toArray())
            tags.append(shownText(tag.toString(""), 20, QStringLiteral("标签长度")));
        // The new tags replace the old ones as a whole. Nothing has been written yet at this
        // point, so a refusal also drops a signature sent along with them.
        if (tags.size() > mostTags)
            throw Refusal(400, QStringLiteral("最多只能设置5个标签"));
        settings["tags"] = tags;
    }
    // Only these switches are taken over, and only as real booleans; other keys or types in the
    // body are ignored.
    for (const QString key : {"allow_private_chat", "allow_search", "show_background", "show_following_list",
                              "show_followers_list"})
        if (body[key].isBool())
            settings[key] = body[key];
    database_.run("INSERT INTO profiles (user_id, settings) VALUES (?, ?) "
                  "ON CONFLICT (user_id) DO UPDATE SET settings = excluded.settings",
                  {id, QString::fromUtf8(QJsonDocument(settings).toJson(QJsonDocument::Compact))});
    return QJsonObject{{"message", QStringLiteral("已保存")}};
}

Reply People::find(Request request) {
    const bool isAdmin = sessions_.user(request).isAdmin;
    const QVariantMap user = database_.row(selectTitled + "WHERE email = ?", {request.query["email"]});
    // Administrators also find users who don't want to be found, and get email and title with
    // them.
    if (isAdmin && !user.isEmpty())
        return titledSummary(user);
    // Somebody hidden from search gets the same answer as an address nobody has, so the reply
    // doesn't tell the two apart.
    if (user.isEmpty() || !settingsOf(user["id"].toLongLong())["allow_search"].toBool(true))
        throw Refusal(404, QStringLiteral("未找到该用户"));
    return summary(user);
}

Reply People::recommend(Request request) {
    const qint64 asker = sessions_.user(request).id;
    QJsonArray people;
    // Leaves out the asker, those already followed, those the asker has blocked and deleted
    // accounts. The order is random, so each call may suggest others.
    for (const QVariantMap& user :
         database_.rows("SELECT * FROM users WHERE id != ? "
                        "AND id NOT IN (SELECT followed_id FROM follows WHERE follower_id = ?) "
                        "AND id NOT IN (SELECT blocked_id FROM blocks WHERE user_id = ?) AND id NOT IN (" +
                            selectDeleted + ") ORDER BY random() LIMIT ?",
                        {asker, asker, asker, mostRecommended}))
        if (settingsOf(user["id"].toLongLong())["allow_search"].toBool(true))
            people.append(summary(user));
    return QJsonObject{{"users", people}};
}

Reply People::rank(Request request) {
    sessions_.user(request);
    QJsonArray rankings;
    // Adds up each user's points from the first day on; users without activity in that time don't
    // appear. Days are compared as text, which works as long as they are stored in the ISO form
    // that firstDay() gives. Equal scores are ordered by id.
    for (const QVariantMap& row : database_.rows(
             "SELECT users.id, username, avatar_url, coalesce(title, '') AS title, sum(points) AS rank_score "
             "FROM activity JOIN users ON users.id = activity.user_id "
             "LEFT JOIN profiles ON profiles.user_id = users.id "
             "WHERE day >= ? GROUP BY users.id ORDER BY rank_score DESC, users.id LIMIT ?",
             {firstDay(request.query["period"]), mostRanked}))
        rankings.append(QJsonObject::fromVariantMap(row));
    return QJsonObject{{"rankings", rankings}};
}

Reply People::report(Request request) {
    const qint64 asker = sessions_.user(request).id;
    const qint64 reported = request.arguments[0].toLongLong();
    if (database_.row("SELECT 1 FROM users WHERE id = ?", {reported}).isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    database_.run("INSERT INTO user_reports (user_id, reported_id, reason, created_at) VALUES (?, ?, ?, ?)",
                  {asker, reported, request.json()["reason"].toString("").left(500), timeText()});
    return QJsonObject{{"message", QStringLiteral("举报已提交")}};
}

Reply People::listTitled(Request request) {
    const PageOf page(request);
    QJsonArray users;
    for (const QVariantMap& row :
         database_.rows(selectTitled + "WHERE title != '' ORDER BY users.id LIMIT ? OFFSET ?",
                        {page.size, page.first()}))
        users.append(titledSummary(row));
    // Counts in profiles alone: each user has at most one row there, so this matches the titled
    // users listed above.
    const int total =
        database_.row("SELECT count(*) AS number FROM profiles WHERE title != ''")["number"].toInt();
    return QJsonObject{{"users", users}, {"total_pages", page.countOf(total)}};
}

Reply People::giveTitle(Request request) {
    const QJsonObject body = request.json();
    const qint64 id = body["user_id"].toInteger();
    const QString title = body["title"].toString("").trimmed();
    if (title.size() > 50)
        throw Refusal(400, QStringLiteral("头衔不能超过50个字符"));
    if (database_.row("SELECT 1 FROM users WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    // Makes the profile row if the user has none and otherwise touches only the title. An empty
    // title takes it away again, since listTitled() skips those.
    database_.run("INSERT INTO profiles (user_id, title) VALUES (?, ?) "
                  "ON CONFLICT (user_id) DO UPDATE SET title = excluded.title",
                  {id, title});
    // Read back after the write, so the reply carries the title as it is now stored.
    return titledSummary(database_.row(selectTitled + "WHERE users.id = ?", {id}));
}

/*
 * Stores film reviews with their likes and comments and decides who gets to see them. Reading goes
 * through list(), which joins in author, counts and the viewer's relation to the author and then
 * drops what the viewer may not see; liking and commenting ask the same method first, by way of
 * refuseUnseen(). Changing and deleting a review go through refuseOthers() instead. Texts are
 * stored with a placeholder for the service's address, put in by textsOf() and resolved again by
 * list(). The tables of likes and comments hang on the reviews, which hang on the users.
 */
#include "service/people/film_reviews.h"

#include "service/common/shown_text.h"

#include <QDateTime>
#include <QTextBoundaryFinder>

namespace {

/// Stands for the service's own address in the pictures of a text, since it is another at each start.
const QString ownAddress = QStringLiteral("{origin}");

// The part all review queries share; list() appends the condition and the order. ":viewer" is no
// bound value but a mark that list() replaces in the text. Inside the subqueries on review_likes,
// user_id is the one who likes; in the one on follows and outside it is the author.
const QString pages = QStringLiteral(
    "SELECT reviews.*, username, avatar_url, "
    "EXISTS (SELECT 1 FROM follows WHERE follower_id = :viewer AND followed_id = user_id) AS is_following, "
    "EXISTS (SELECT 1 FROM review_likes WHERE review_id = reviews.id AND user_id = :viewer) AS liked_by_me, "
    "(SELECT count(*) FROM review_likes WHERE review_id = reviews.id) AS like_count, "
    "(SELECT count(*) FROM review_comments WHERE review_id = reviews.id) AS comment_count "
    "FROM reviews JOIN users ON users.id = user_id ");

/// As a person counts: an emoji is one, whatever it is made of. But one letter can carry any number of
/// accents.
bool isCommentTooLong(const QString& text) {
    constexpr int most = 500;
    QTextBoundaryFinder places(QTextBoundaryFinder::Grapheme, text);
    int count = 0;
    // Stops one past the limit, so a huge text isn't walked to its end just to be refused.
    while (count <= most && places.toNextBoundary() >= 0)
        ++count;
    // The second test limits the UTF-16 units to 10,000. 500 family emojis of 11 units each make
    // 5,500 and pass; 501 plain letters fail the first test.
    return count > most || text.size() > 20 * most;
}

/// Nobody fills a list with his own; he himself sees all of them.
QString newestOfEach(int most) {
    // With 20 as the limit, an author's 21st newest review gets place 21 and is left out for
    // everybody but him. The outer brackets matter: ofUser() puts "user_id = ? AND" in front, and
    // without them the OR would let in reviews by other authors.
    return QStringLiteral("(user_id = :viewer OR reviews.id IN (SELECT id FROM (SELECT id, row_number() OVER "
                          "(PARTITION BY user_id ORDER BY created_at DESC) AS place FROM reviews) "
                          "WHERE place <= %1))")
        .arg(most);
}

// Reads "user_id" and not "id", since in the joined rows "id" is that of the review or comment. A
// missing avatar stays null in the JSON.
QJsonObject personOf(const QVariantMap& row) {
    return {{"id", row["user_id"].toLongLong()},
            {"username", row["username"].toString()},
            {"avatar_url", QJsonValue::fromVariant(row["avatar_url"])}};
}

} // namespace

FilmReviews::FilmReviews(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph)
    : database_(database)
    , sessions_(sessions)
    , graph_(graph) {
    // Both column definitions are shared by the tables below. Their cascades are what clears away
    // likes and comments, as remove() deletes nothing but the review's own row.
    const QString user = QStringLiteral("user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE");
    const QString review =
        QStringLiteral("review_id INTEGER NOT NULL REFERENCES reviews(id) ON DELETE CASCADE");
    database_.table("reviews", {"id INTEGER PRIMARY KEY AUTOINCREMENT", user, "title TEXT NOT NULL",
                                "content TEXT NOT NULL", "visibility TEXT NOT NULL DEFAULT 'public'",
                                "status TEXT NOT NULL DEFAULT 'approved'",
                                "movie_title TEXT NOT NULL DEFAULT ''", "created_at TEXT NOT NULL"});
    // The double key allows one like for each user and review, which like() relies on when it
    // switches between the two states.
    database_.table("review_likes", {review, user, "PRIMARY KEY (review_id, user_id)"});
    database_.table("review_comments", {"id INTEGER PRIMARY KEY AUTOINCREMENT", review, user,
                                        "content TEXT NOT NULL", "created_at TEXT NOT NULL"});
    server.route("GET", "/api/reviews", this, &FilmReviews::feed);
    server.route("GET", "/api/reviews/user/{}", this, &FilmReviews::ofUser);
    server.route("POST", "/api/reviews", this, &FilmReviews::write);
    server.route("PUT", "/api/reviews/{}", this, &FilmReviews::change);
    server.route("DELETE", "/api/reviews/{}", this, &FilmReviews::remove);
    server.route("POST", "/api/reviews/{}/like", this, &FilmReviews::like);
    server.route("GET", "/api/reviews/{}/comments", this, &FilmReviews::comments);
    server.route("POST", "/api/reviews/{}/comments", this, &FilmReviews::addComment);
    server.route("DELETE", "/api/reviews/comments/{}", this, &FilmReviews::removeComment);
}

// The one place where visibility is decided. "condition" becomes part of the SQL, so it must be
// made of fixed text, with whatever comes from a request handed over in "values" for its question
// marks, in their order.
QJsonArray FilmReviews::list(const Request& request, const QString& condition,
                             const QVariantList& values) const {
    const qint64 viewer = sessions_.user(request).id;
    QJsonArray records;
    // The replacement runs over the condition too, because newestOfEach() also uses ":viewer". The
    // id breaks ties between reviews of the same time, so that their order is stable.
    const QString sql = QString(pages + condition).replace(":viewer", QString::number(viewer)) +
                        " ORDER BY created_at DESC, reviews.id DESC";
    for (const QVariantMap& row : database_.rows(sql, values)) {
        const qint64 author = row["user_id"].toLongLong();
        const QString visibility = row["visibility"].toString();
        const bool isFollowing = row["is_following"].toBool();
        // The author sees his own in any state. Others see public ones once approved, and those
        // for friends if they follow the author; it isn't asked whether he follows them back. A
        // private one matches neither case.
        const bool canView = author == viewer || (visibility == "public" && row["status"] == "approved") ||
                             (visibility == "friends" && isFollowing);
        // A block in either direction hides the reviews of both from each other, public ones
        // included.
        if (!canView || graph_.hasBlocked(author, viewer) || graph_.hasBlocked(viewer, author))
            continue;
        QJsonObject record{{"user", personOf(row)}, {"can_view", true}, {"is_following", isFollowing}};
        for (const char* key : {"id", "title", "visibility", "status", "movie_title", "created_at",
                                "like_count", "comment_count"})
            record[QLatin1String(key)] = QJsonValue::fromVariant(row[key]);
        // Undoes what textsOf() did on saving, with the address under which this very request came
        // in.
        record["content"] = row["content"].toString().replace(ownAddress, originOf(request));
        record["liked_by_me"] = row["liked_by_me"].toBool();
        records.append(record);
    }
    return records;
}

Reply FilmReviews::feed(Request request) {
    return QJsonObject{{"reviews", list(request, "WHERE " + newestOfEach(20), {})}};
}

Reply FilmReviews::ofUser(Request request) {
    // The question mark is the only bound value; the viewer's id gets in by replacement. An
    // author's own page thus shows him everything, and other people at most his newest 100.
    const QString condition = "WHERE user_id = ? AND " + newestOfEach(100);
    return QJsonObject{{"reviews", list(request, condition, {request.arguments[0]})}};
}

// Asks list() for this single review, so seeing, liking and commenting follow the same rule. A
// review that is hidden from the user is answered just like one that doesn't exist.
void FilmReviews::refuseUnseen(const Request& request) const {
    if (list(request, "WHERE reviews.id = ?", {request.arguments[0]}).isEmpty())
        throw Refusal(404, QStringLiteral("影评不存在"));
}

// Looks at the table directly and not through list(), as only ownership counts here: 404 for no
// such review, 403 for somebody else's.
void FilmReviews::refuseOthers(const Request& request) const {
    const QVariantMap row = database_.row("SELECT user_id FROM reviews WHERE id = ?", {request.arguments[0]});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("影评不存在"));
    if (row["user_id"].toLongLong() != sessions_.user(request).id)
        throw Refusal(403, QStringLiteral("只能修改自己的影评"));
}

// Checks the draft for both write() and change(). The values come in the order title, content,
// visibility, film; both statements list their columns in that order and append their own values
// after these four, so the order can't change in one place alone.
QVariantList FilmReviews::textsOf(const Request& request) const {
    const QJsonObject draft = request.json();
    const QString title = draft["title"].toString().trimmed();
    const QString content = draft["content"].toString().trimmed();
    if (title.isEmpty() || content.isEmpty())
        throw Refusal(422, QStringLiteral("标题和内容不能为空"));
    // The results of these two calls aren't used: what gets stored is the trimmed text from above.
    // The content is measured while it still has the full address in it.
    shownText(title, 200, QStringLiteral("标题"));
    shownText(content, 10'000, QStringLiteral("内容"));
    // A draft that doesn't name a visibility counts as public, for change() as well as for
    // write().
    const QString visibility = draft["visibility"].toString("public");
    if (!QStringList{"public", "friends", "private"}.contains(visibility))
        throw Refusal(422, QStringLiteral("可见范围无效"));
    // A picture at this service's address is kept as "{origin}/media/..." and so still loads when
    // the address is another one.
    return {title, QString(content).replace(originOf(request), ownAddress), visibility,
            shownText(draft["movie_title"].toString(""), 200, QStringLiteral("影片名"))};
}

Reply FilmReviews::write(Request request) {
    const qint64 author = sessions_.user(request).id;
    // The status isn't named, so the column's default "approved" applies and a public review is
    // visible to others at once.
    const qint64 id =
        database_.run("INSERT INTO reviews (title, content, visibility, movie_title, user_id, created_at) "
                      "VALUES (?, ?, ?, ?, ?, ?)",
                      textsOf(request) + QVariantList{author, timeText()});
    return {QJsonObject{{"id", id}}, 201};
}

Reply FilmReviews::change(Request request) {
    refuseOthers(request);
    // Status and creation time stay as they are, so an edited review keeps its place in the lists.
    database_.run("UPDATE reviews SET title = ?, content = ?, visibility = ?, movie_title = ? WHERE id = ?",
                  textsOf(request) + QVariantList{request.arguments[0]});
    return QJsonObject{{"message", QStringLiteral("已保存")}};
}

Reply FilmReviews::remove(Request request) {
    refuseOthers(request);
    database_.run("DELETE FROM reviews WHERE id = ?", {request.arguments[0]});
    return QJsonObject{{"message", QStringLiteral("已删除")}};
}

// A switch: the first call likes, the next one takes it back. With one like by somebody else, the
// replies are true with 2 and then false with 1.
Reply FilmReviews::like(Request request) {
    refuseUnseen(request);
    const QVariantList like{request.arguments[0], sessions_.user(request).id};
    const bool wasLiked =
        !database_.row("SELECT 1 FROM review_likes WHERE review_id = ? AND user_id = ?", like).isEmpty();
    database_.run(wasLiked ? "DELETE FROM review_likes WHERE review_id = ? AND user_id = ?"
                           : "INSERT INTO review_likes (review_id, user_id) VALUES (?, ?)",
                  like);
    // Counted after the change, so the number already includes it.
    const QVariantMap likes =
        database_.row("SELECT count(*) AS number FROM review_likes WHERE review_id = ?", {like[0]});
    return QJsonObject{{"liked", !wasLiked}, {"like_count", likes["number"].toInt()}};
}

// Shared by the list of comments and the reply to a new one, which gives both the same shape. As
// in list(), the condition goes into the SQL as it stands, and only the value is bound. An "id" in
// it needs its table's name, because users have one too.
QJsonArray FilmReviews::commentsWhere(const QString& condition, const QVariant& value) const {
    QJsonArray comments;
    for (const QVariantMap& row :
         database_.rows("SELECT review_comments.*, username, avatar_url FROM review_comments "
                        "JOIN users ON users.id = user_id WHERE " +
                            condition + " ORDER BY review_comments.id",
                        {value}))
        comments.append(QJsonObject{{"id", row["id"].toLongLong()},
                                    {"user", personOf(row)},
                                    {"content", row["content"].toString()},
                                    {"created_at", row["created_at"].toString()}});
    return comments;
}

Reply FilmReviews::comments(Request request) {
    refuseUnseen(request);
    return QJsonObject{{"comments", commentsWhere("review_id = ?", request.arguments[0])}};
}

Reply FilmReviews::addComment(Request request) {
    refuseUnseen(request);
    const QString content = request.json()["content"].toString().trimmed();
    if (content.isEmpty())
        throw Refusal(422, QStringLiteral("评论不能为空"));
    // Measured after trimming, so blanks around the text don't count.
    if (isCommentTooLong(content))
        throw Refusal(400, QStringLiteral("评论不能超过500个字符"));
    constexpr int mostOfOne = 100;
    const QVariantMap own =
        database_.row("SELECT count(*) AS number FROM review_comments WHERE review_id = ? AND user_id = ?",
                      {request.arguments[0], sessions_.user(request).id});
    // Counts what is there before the new one: with 99 the hundredth is still accepted, with 100
    // the next is refused. The limit holds for each user under each review.
    if (own["number"].toInt() >= mostOfOne)
        throw Refusal(400, QStringLiteral("您在这篇影评下的评论已达上限"));
    const qint64 id = database_.run(
        "INSERT INTO review_comments (review_id, user_id, content, created_at) VALUES (?, ?, ?, ?)",
        {request.arguments[0], sessions_.user(request).id, content, timeText()});
    // Reads the comment back to get the writer's name and picture with it. first() needs a row,
    // and the insert just above has made it.
    return {QJsonObject{{"comment", commentsWhere("review_comments.id = ?", id).first()}}, 201};
}

Reply FilmReviews::removeComment(Request request) {
    const qint64 user = sessions_.user(request).id;
    // Both tables have a user_id, hence the aliases: "writer" wrote the comment, "author" the
    // review it stands under.
    const QVariantMap row = database_.row(
        "SELECT review_comments.user_id AS writer, reviews.user_id AS author FROM review_comments "
        "JOIN reviews ON reviews.id = review_id WHERE review_comments.id = ?",
        {request.arguments[0]});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("评论不存在"));
    // Refused only if the user is neither of them: authors may clear comments by others from their
    // own reviews.
    if (row["writer"].toLongLong() != user && row["author"].toLongLong() != user)
        throw Refusal(403, QStringLiteral("只能删除自己的评论"));
    database_.run("DELETE FROM review_comments WHERE id = ?", {request.arguments[0]});
    return QJsonObject{{"message", QStringLiteral("已删除")}};
}

// Does nothing once there is any review, so it can be called at each start without doubling the
// examples or mixing them into real ones. The users named below have to exist before it runs.
void FilmReviews::addDemo() {
    if (!database_.row("SELECT id FROM reviews").isEmpty())
        return;
    const auto find = [this](const char* name) {
        // A name that isn't found gives 0, as the empty row's missing id converts to that.
        return database_.row("SELECT id FROM users WHERE username = ?", {name})["id"].toLongLong();
    };
    const struct {
        const char* author;
        int hoursAgo;
        const char* title;
        const char* content;
        const char* visibility;
        const char* status;
        QStringList comments;
    } demo[] = {{"demo",
                 700,
                 "沙漠列车，二刷",
                 "第二遍才发现，车窗里的倒影一直在提醒我们谁在说谎。",
                 "public",
                 "approved",
                 {}},
                {"moon",
                 300,
                 "霓虹侦探：雨下得刚好",
                 "## 先说结论\n\n值得在**下雨的晚上**看。\n\n- 配乐很轻\n- 镜头很慢\n- 结局很狠\n\n> "
                 "城市记得每一个没说出口的名字。\n\n"
                 "后半段节奏慢下来，是导演故意的：他想让你也淋一会儿雨。看完别急着关灯，片尾字幕里还藏着一句"
                 "话，和开场的那通电话连得上。",
                 "public",
                 "approved",
                 {"片尾那句我倒回去看了三遍", "配乐单曲循环中"}},
                {"demo", 80, "只写给自己的一条", "那天晚上船上的灯，我好像见过。", "private", "approved", {}},
                {"xiaoyu",
                 30,
                 "和朋友一起看的第一部",
                 "![图片]({origin}/media/cover-sea.jpg)\n我们隔着一千公里，同时笑出了声。",
                 "friends",
                 "approved",
                 {"下次还约！"}},
                {"demo", 5, "等审核的新片短评", "先占个位置，周末写长的。", "public", "pending", {}},
                {"星野",
                 2,
                 "湖上的夜晚",
                 "![图片]({origin}/media/lake.jpg)\n一条船，一盏灯，两个多年没说话的人。\n**安静得刚刚好。**",
                 "public",
                 "approved",
                 {"周五见", "灯灭的那一刻我屏住了呼吸", "求片源 😭"}}};
    // The comment at each index is said by the reader at the same index, so no example may have
    // more than three comments. The order also keeps authors from commenting on their own reviews
    // here.
    const qint64 readers[] = {find("demo"), find("xiaoyu"), find("moon")};
    for (const auto& [author, hoursAgo, title, content, visibility, status, said] : demo) {
        // Times count back from now, so the examples look recent whenever they are added. In UTC
        // and ISO form they sort as text just as they do by time.
        const QString time =
            QDateTime::currentDateTimeUtc().addSecs(-3600 * hoursAgo).toString(Qt::ISODateWithMs);
        // Written straight to the table and not through textsOf(), which is why the contents above
        // carry "{origin}" themselves, and why a status can be given: the pending one is seen by
        // its author alone.
        const qint64 id =
            database_.run("INSERT INTO reviews (user_id, title, content, visibility, status, created_at) "
                          "VALUES (?, ?, ?, ?, ?, ?)",
                          {find(author), title, content, visibility, status, time});
        for (qsizetype index = 0; index < said.size(); ++index) {
            database_.run(
                "INSERT INTO review_comments (review_id, user_id, content, created_at) VALUES (?, ?, ?, ?)",
                {id, readers[index], said[index], time});
            // Whoever comments also likes, so the review with three comments starts with three
            // likes.
            database_.run("INSERT INTO review_likes (review_id, user_id) VALUES (?, ?)",
                          {id, readers[index]});
        }
    }
}

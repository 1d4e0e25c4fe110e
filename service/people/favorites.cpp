/*
 * Keeps each user's favourites in one table, a row for each user and trimmed address, with the
 * client's record as JSON text beside it. Single additions and whole lists sent for syncing both
 * run through the same merging add(), so a record gathers fields from several machines instead of
 * being replaced. Replies are built from the stored records in the order in which they were first
 * added. The handlers take the user from the session, never from the body.
 */
#include "service/people/favorites.h"

#include <QJsonDocument>

Favorites::Favorites(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("favorites",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "video_url TEXT NOT NULL", "record TEXT NOT NULL", "UNIQUE (user_id, video_url)"});
    // The template arguments are needed because add() is overloaded: they pick the one that takes
    // a Request and gives a Reply.
    server.route<Favorites, Reply>("POST", "/api/favorites/add", this, &Favorites::add);
    server.route("DELETE", "/api/favorites/remove", this, &Favorites::remove);
    server.route("GET", "/api/favorites", this, &Favorites::list);
    server.route("POST", "/api/favorites/sync", this, &Favorites::sync);
}

void Favorites::add(qint64 userId, const QJsonObject& record) {
    const QString address = record["videoUrl"].toString().trimmed();
    if (address.isEmpty())
        return;
    const QVariantMap known =
        database_.row("SELECT record FROM favorites WHERE user_id = ? AND video_url = ?", {userId, address});
    // An address not yet known gives an empty object here, so adding and updating share the code
    // below.
    QJsonObject merged = QJsonDocument::fromJson(known["record"].toString().toUtf8()).object();
    for (auto field = record.begin(); field != record.end(); ++field)
        if (!field->isNull())
            merged[field.key()] = *field;
    // Clients derive them from the others, and wrong ones from a record that lacks some.
    for (const char* derived : {"contentKey", "groupKey", "progressKey"})
        merged.remove(QLatin1String(derived));
    // A conflict updates the row in place and leaves its id alone, so a repeated favourite keeps
    // its place in listOf().
    database_.run("INSERT INTO favorites (user_id, video_url, record) VALUES (?, ?, ?) "
                  "ON CONFLICT (user_id, video_url) DO UPDATE SET record = excluded.record",
                  {userId, address, QString(QJsonDocument(merged).toJson(QJsonDocument::Compact))});
}

void Favorites::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    const QString from = oldOrigin + "/media/";
    const QString to = newOrigin + "/media/";
    // Column and record change together, as clients read the address from the record while add()
    // and remove() look it up in the column.
    database_.run("UPDATE favorites SET video_url = replace(video_url, ?, ?), record = replace(record, ?, ?)",
                  {from, to, from, to});
}

Reply Favorites::add(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject record = request.json();
    // The other add() passes over such a record in silence; here the client has to hear of it.
    if (record["videoUrl"].toString().trimmed().isEmpty())
        throw Refusal(400, QStringLiteral("收藏缺少地址"));
    add(user.id, record);
    return QJsonObject{{"code", 1}};
}

Reply Favorites::remove(Request request) {
    // The play text of a long series stands in the body.
    const QString address =
        request.body.isEmpty() ? request.query["video_url"] : request.json()["videoUrl"].toString().trimmed();
    // Removing an address that isn't stored changes nothing and still answers with code 1.
    database_.run("DELETE FROM favorites WHERE user_id = ? AND video_url = ?",
                  {sessions_.user(request).id, address});
    return QJsonObject{{"code", 1}};
}

Reply Favorites::list(Request request) { return listOf(sessions_.user(request).id); }

Reply Favorites::sync(Request request) {
    const User user = sessions_.user(request);
    const QJsonDocument records = QJsonDocument::fromJson(request.body);
    // Checked before the first write, so a body that is no list leaves the favourites as they
    // were.
    if (!records.isArray())
        throw Refusal(422, QStringLiteral("需要一个收藏列表"));
    // Syncing only adds and merges: what the client lacks stays here and goes back to it in the
    // reply. An element that is no object turns into an empty one, which add() passes over.
    for (const QJsonValue& record : records.array())
        add(user.id, record.toObject());
    return listOf(user.id);
}

QJsonObject Favorites::listOf(qint64 userId) const {
    QJsonArray records;
    for (const QVariantMap& row :
         database_.rows("SELECT record FROM favorites WHERE user_id = ? ORDER BY id", {userId}))
        records.append(QJsonDocument::fromJson(row["record"].toString().toUtf8()).object());
    return {{"code", 1}, {"data", records}};
}

/*
 * Offers stickers from two sources: a table that administrators edit, and a fixed set made by
 * pairing every creature with every mood. The store route reads the table for a user. The /storage
 * routes work from the two word lists alone: a search gives albums, an album gives picture
 * addresses, and the picture route sends the GIF from a folder.
 */
#include "service/content/stickers.h"

#include "service/accounts/admin_routes.h"

#include <QDir>

namespace {

// The id goes into file names and addresses, the name is shown and searched.
struct Word {
    const char* id;
    const char* name;
};
// The order matters: `addDemo` picks the first and the fourth creature, and `search` takes the
// first creature and the first mood for its covers.
const Word creatures[] = {{"cat", "小猫"},   {"bear", "小熊"}, {"rabbit", "兔兔"},
                          {"panda", "熊猫"}, {"frog", "青蛙"}, {"chick", "小鸡"}};
const Word moods[] = {{"happy", "开心"}, {"love", "喜欢"},   {"cry", "大哭"},
                      {"angry", "生气"}, {"sleepy", "困了"}, {"surprised", "惊讶"}};

// Cat and happy give "/storage/picture/cat-happy.gif". The `picture` route looks for the last part
// in the sticker folder, so the files there have to be named by this scheme.
QString picturePath(const Word& creature, const Word& mood) {
    return QStringLiteral("/storage/picture/%1-%2.gif")
        .arg(QLatin1String(creature.id), QLatin1String(mood.id));
}

/// Addresses of this service's own pictures are kept without its origin, which changes with the port.
QString fullAddress(const Request& request, const QString& address) {
    // The host is the one the client itself used, so the address works from where it asks. An
    // address without a leading slash is left as it is.
    return address.startsWith('/') ? "http://" + QString::fromLatin1(request.headers["host"]) + address
                                   : address;
}

} // namespace

Stickers::Stickers(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("gif_store",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "name TEXT NOT NULL", "url TEXT NOT NULL"});
    server.route("GET", "/api/stickers/gif-store", this, &Stickers::store);
    const AdminRoutes administration(server, sessions);
    // Administrators get the same list as users; its ids are what `change` and `remove` take.
    administration.add("GET", "/admin/stickers/gif-store", this, &Stickers::store);
    administration.add("POST", "/admin/stickers/gif-store", this, &Stickers::add);
    administration.add("PUT", "/admin/stickers/gif-store/{}", this, &Stickers::change);
    administration.add("DELETE", "/admin/stickers/gif-store/{}", this, &Stickers::remove);

    server.route("GET", "/storage/emote/random", this, &Stickers::random);
    server.route("GET", "/storage/special/random", this, &Stickers::search);
    server.route("GET", "/storage/album/{}", this, &Stickers::album);
    server.route("GET", "/storage/picture/{}", this, &Stickers::picture);
}

// Fills only an empty table. Two creatures, cat and panda, in six moods make 12 rows, with the two
// of a mood next to each other.
void Stickers::addDemo() {
    if (!database_.row("SELECT id FROM gif_store").isEmpty())
        return;
    for (const Word& mood : moods)
        for (const Word& creature : {creatures[0], creatures[3]})
            database_.run("INSERT INTO gif_store (name, url) VALUES (?, ?)",
                          {QString(creature.name) + mood.name, picturePath(creature, mood)});
}

Reply Stickers::store(Request request) {
    sessions_.user(request);
    QJsonArray items;
    for (const QVariantMap& row : database_.rows("SELECT * FROM gif_store ORDER BY id"))
        items.append(QJsonObject{{"id", row["id"].toLongLong()},
                                 {"name", row["name"].toString()},
                                 {"url", fullAddress(request, row["url"].toString())}});
    return QJsonObject{{"items", items}};
}

Reply Stickers::add(Request request) {
    const QJsonObject entry = request.json();
    const qint64 id = database_.run("INSERT INTO gif_store (name, url) VALUES (?, ?)",
                                    {entry["name"].toString(), entry["url"].toString()});
    return QJsonObject{{"id", id}};
}

Reply Stickers::change(Request request) {
    const QString id = request.arguments[0];
    // An UPDATE that matches no row is no error, so an unknown id has to be found out beforehand.
    if (database_.row("SELECT id FROM gif_store WHERE id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("表情不存在"));
    const QJsonObject entry = request.json();
    // Both columns are written, so a client has to send the name and the address even when only
    // one changes.
    database_.run("UPDATE gif_store SET name = ?, url = ? WHERE id = ?",
                  {entry["name"].toString(), entry["url"].toString(), id});
    return QJsonObject{{"message", QStringLiteral("更新成功")}};
}

Reply Stickers::remove(Request request) {
    // There is no lookup here, unlike in `change`: removing an id that is already gone gets the
    // same answer.
    database_.run("DELETE FROM gif_store WHERE id = ?", {request.arguments[0]});
    return QJsonObject{{"message", QStringLiteral("删除成功")}};
}

// Gives all 36 pairs in a fixed order, mood by mood. Another page, or none named, gets an empty
// list, which tells a client that pages on that it has reached the end.
Reply Stickers::random(Request request) {
    QJsonArray stickers;
    // All there are fit on one page.
    if (request.query["page"] == "1")
        for (const Word& mood : moods)
            for (const Word& creature : creatures)
                stickers.append(QJsonObject{{"id", QString(creature.id) + '-' + mood.id},
                                            {"title", QString(creature.name) + mood.name},
                                            {"imgurl", fullAddress(request, picturePath(creature, mood))}});
    return QJsonObject{{"data", stickers}};
}

Reply Stickers::search(Request request) {
    const QString keyword = request.query["keyword"];
    QJsonArray albums;
    // Matches in both directions: "猫" finds 小猫 and 熊猫, whose names contain it, and "小猫开心" finds 小猫
    // and 开心, which it contains. An empty keyword is part of every name and so finds all 12
    // albums. As in `random`, only page 1 has results.
    const auto offer = [&](const Word& word, const QString& cover) {
        const QString name = QString::fromUtf8(word.name);
        if (request.query["page"] == "1" && (name.contains(keyword) || keyword.contains(name)))
            albums.append(
                QJsonObject{{"id", word.id},
                            {"title", name},
                            {"icon", fullAddress(request, cover)},
                            {"imgurl", fullAddress(request, QString("/storage/album/") + word.id)}});
    };
    // A creature's album shows it in the first mood, and a mood's album below shows the first
    // creature.
    for (const Word& creature : creatures)
        offer(creature, picturePath(creature, moods[0]));
    for (const Word& mood : moods)
        offer(mood, picturePath(creatures[0], mood));
    // The list lies two levels deep here, one level deep in `random`, and `album` gives a bare
    // array. Clients read each shape as it is, so they can't be made alike on this side alone.
    return QJsonObject{{"data", QJsonObject{{"data", albums}}}};
}

// Creatures and moods share one space of ids, so no id may stand in both lists. "cat" gives the
// cat in six moods, "happy" the six creatures in that mood. An unknown id gives an empty array,
// not a 404.
Reply Stickers::album(Request request) {
    QJsonArray stickers;
    for (const Word& creature : creatures)
        for (const Word& mood : moods)
            if (request.arguments[0] == creature.id || request.arguments[0] == mood.id)
                stickers.append(QJsonObject{{"comid", fullAddress(request, picturePath(creature, mood))}});
    return stickers;
}

Reply Stickers::picture(Request request) {
    const QDir folder(KIVORA_STICKER_FOLDER);
    const QString name = request.arguments[0];
    // The name is compared with the folder's listing instead of being joined to a path first, so a
    // name with a directory in it matches nothing, and neither does a file that is no GIF.
    if (!folder.entryList({"*.gif"}, QDir::Files).contains(name))
        throw Refusal(404, QStringLiteral("文件不存在"));
    Reply reply;
    reply.type = "image/gif";
    reply.file = folder.filePath(name);
    // The length is always that of the whole file; ranges are not looked at here, unlike in
    // `fileReply`.
    reply.fileLength = QFileInfo(reply.file).size();
    return reply;
}

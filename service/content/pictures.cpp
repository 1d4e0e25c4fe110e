/*
 * Keeps uploaded JPEG pictures in a database table and serves them by name. The upload handlers
 * look up the user and hand over to `keep`, which checks the bytes, stores them and returns their
 * address. Avatars and backgrounds have one fixed name per user, so a new one takes the place of
 * the old; review pictures are named by their content.
 */
#include "service/content/pictures.h"

#include <QCryptographicHash>

namespace {

constexpr qsizetype mostBytes = 10 << 20;

// The first 32 hex digits, half of the SHA-256. They serve as the tag and, where no name is given,
// as the file name, so the same bytes sent twice share one row.
QByteArray hashOf(const QByteArray& bytes) {
    return QCryptographicHash::hash(bytes, QCryptographicHash::Sha256).toHex().left(32);
}

} // namespace

Pictures::Pictures(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("pictures", {"name TEXT PRIMARY KEY", "bytes BLOB NOT NULL", "tag TEXT NOT NULL"});
    server.route("POST", "/users/me/avatar", this, &Pictures::avatar);
    server.route("POST", "/users/me/background", this, &Pictures::background);
    server.route("POST", "/api/reviews/images", this, &Pictures::reviewPicture);
    server.route("GET", "/pictures/{}", this, &Pictures::picture);
}

QString Pictures::keep(const Request& request, QString name) {
    const QByteArray bytes = request.part("file").data;
    if (bytes.size() > mostBytes)
        throw Refusal(413, QStringLiteral("文件太大，请换一张小一点的图片"));
    // The bytes that a JPEG starts with. Empty data fails here too.
    if (!bytes.startsWith("\xFF\xD8\xFF"))
        throw Refusal(400, QStringLiteral("只支持 JPEG 图片"));
    const QByteArray tag = hashOf(bytes);
    if (name.isEmpty())
        name = QString::fromLatin1(tag) + ".jpg";
    // The name is the primary key, so a plain INSERT would fail on a user's second avatar.
    database_.run("INSERT OR REPLACE INTO pictures (name, bytes, tag) VALUES (?, ?, ?)",
                  {name, bytes, QString::fromLatin1(tag)});
    return originOf(request) + "/pictures/" + name;
}

Reply Pictures::avatar(Request request) {
    const qint64 id = sessions_.user(request).id;
    return QJsonObject{{"url", keep(request, QStringLiteral("user%1_icon.jpg").arg(id))}};
}

Reply Pictures::background(Request request) {
    const qint64 id = sessions_.user(request).id;
    return QJsonObject{{"url", keep(request, QStringLiteral("user%1_background.jpg").arg(id))}};
}

Reply Pictures::reviewPicture(Request request) {
    sessions_.user(request);
    return QJsonObject{{"url", keep(request)}};
}

Reply Pictures::picture(Request request) {
    const QVariantMap row = database_.row("SELECT * FROM pictures WHERE name = ?", {request.arguments[0]});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("文件不存在"));
    // The quotes are part of an ETag and come back in If-None-Match, so they have to be there
    // before the comparison.
    const QByteArray tag = '"' + row["tag"].toByteArray() + '"';
    Reply reply;
    reply.type = "image/jpeg";
    reply.headers = {{"ETag", tag}};
    // The client's copy is still current, so the picture is not sent again.
    if (request.headers.value("if-none-match") == tag)
        reply.status = 304;
    else
        reply.body = row["bytes"].toByteArray();
    return reply;
}

/*
 * Opens, renews and ends sessions, and tells from a request who sent it. Signing in stores a row
 * with the hash of a refresh token and hands out a signed access token that names the row. Each
 * later request is checked twice: first the signature and the end time in the token, then the row
 * itself, so deleting a row cuts off its access tokens at once. The signing key lives in the
 * database and is loaded on construction, after the tables are declared.
 */
#include "service/accounts/sessions.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QJsonDocument>
#include <QMessageAuthenticationCode>

#include <sodium.h>

namespace {

constexpr qint64 sessionSeconds = 60 * 24 * 3600;
// The form that JWTs require: no '+', '/' or '=' padding.
constexpr auto base64Url = QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals;

QByteArray randomBytes(int size) {
    QByteArray bytes(size, Qt::Uninitialized);
    randombytes_buf(bytes.data(), bytes.size());
    return bytes;
}

// Has no salt, because sessions are looked up by this value: the same token must give the same
// hash.
QByteArray hashOf(const QString& token) {
    return QCryptographicHash::hash(token.toUtf8(), QCryptographicHash::Sha256).toHex();
}

qint64 now() { return QDateTime::currentSecsSinceEpoch(); }

// Gives an empty text without the header; rememberDevice() then stores nothing.
QString deviceOf(const Request& request) {
    return QString::fromUtf8(request.headers.value("x-device-id")).left(200);
}

[[noreturn]] void refuseSession() { throw Refusal(401, QStringLiteral("登录已过期，请重新登录")); }

} // namespace

Sessions::Sessions(Database& database)
    : database_(database) {
    // AUTOINCREMENT: an access token must never fit a later session that got the number of a closed one.
    database_.table("sessions",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "refresh_hash TEXT NOT NULL", "previous_hash TEXT", "expires INTEGER NOT NULL"});
    database_.table("user_devices", {"user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                                     "device_id TEXT NOT NULL", "PRIMARY KEY (user_id, device_id)"});
    database_.table("keys", {"name TEXT PRIMARY KEY", "value TEXT NOT NULL"});
    // A new key is offered at every start, but IGNORE keeps the one already stored. Access tokens
    // therefore survive a restart; replacing the row would invalidate them all.
    database_.run("INSERT OR IGNORE INTO keys (name, value) VALUES ('access tokens', ?)",
                  {QString::fromLatin1(randomBytes(32).toHex())});
    key_ = QByteArray::fromHex(
        database_.row("SELECT value FROM keys WHERE name = 'access tokens'")["value"].toByteArray());
}

User Sessions::user(const Request& request) const {
    const QByteArray header = request.headers.value("authorization");
    if (!header.startsWith("Bearer "))
        throw Refusal(401, QStringLiteral("未登录"));
    User user = userOfToken(header.mid(7));
    rememberDevice(user.id, request);
    return user;
}

void Sessions::rememberDevice(qint64 userId, const Request& request) const {
    if (const QString device = deviceOf(request); !device.isEmpty())
        database_.run("INSERT OR IGNORE INTO user_devices (user_id, device_id) VALUES (?, ?)",
                      {userId, device});
}

User Sessions::userOfToken(const QByteArray& accessToken) const {
    // Everything before the last dot is signed: of "a.b.c", "a.b" is the text and "c" the
    // signature. Without a dot the position is -1, which is refused below.
    const qsizetype dot = accessToken.lastIndexOf('.');
    const QByteArray given = accessToken.mid(dot + 1);
    const QByteArray expected = signature(accessToken.left(dot));
    if (dot < 0 || given.size() != expected.size() ||
        sodium_memcmp(given.constData(), expected.constData(), given.size()) != 0)
        refuseSession();

    // Read only once the signature has matched. A payload that does not parse gives no claims, so
    // "exp" counts as 0 and the token is refused as expired.
    const QByteArray payload = QByteArray::fromBase64(accessToken.split('.').value(1), base64Url);
    const QJsonObject claims = QJsonDocument::fromJson(payload).object();
    if (claims["exp"].toInteger() <= now())
        refuseSession();
    // No row is found once the session was closed or has run out, even if the token itself has
    // time left.
    const QVariantMap row = database_.row("SELECT users.* FROM sessions JOIN users ON users.id = user_id "
                                          "WHERE sessions.id = ? AND user_id = ? AND expires > ?",
                                          {claims["sid"].toInteger(), claims["sub"].toString(), now()});
    if (row.isEmpty())
        refuseSession();
    return {row["id"].toLongLong(), claims["sid"].toInteger(), row["username"].toString(),
            row["email"].toString(), row["is_admin"].toBool()};
}

QJsonObject Sessions::open(qint64 userId, const Request& request) {
    // An unknown id gives an empty row, which is refused like a disabled account.
    const QVariantMap user = database_.row("SELECT is_active, is_admin FROM users WHERE id = ?", {userId});
    if (!user["is_active"].toBool())
        throw Refusal(403, QStringLiteral("账号已被禁用"));
    if (!user["is_admin"].toBool() && isBanned(deviceOf(request)))
        throw Refusal(403, QStringLiteral("此设备已被封禁"));
    // Comes after both refusals, so a failed sign-in does not link the device to the account.
    rememberDevice(userId, request);
    database_.run("DELETE FROM sessions WHERE expires <= ?", {now()});
    const QString refreshToken = randomBytes(32).toBase64(base64Url);
    const qint64 id = database_.run("INSERT INTO sessions (user_id, refresh_hash, expires) VALUES (?, ?, ?)",
                                    {userId, hashOf(refreshToken), now() + sessionSeconds});
    return {
        {"access_token", accessToken(userId, id)}, {"refresh_token", refreshToken}, {"token_type", "bearer"}};
}

QJsonObject Sessions::refresh(const QString& refreshToken) {
    // The token before the present one still counts until its successor was used: the answer that carried
    // the successor may have been lost on its way.
    const QByteArray hash = hashOf(refreshToken);
    const QVariantMap row =
        database_.row("SELECT * FROM sessions WHERE (refresh_hash = ? OR previous_hash = ?) AND expires > ?",
                      {hash, hash, now()});
    if (row.isEmpty())
        refuseSession();

    const QString next = randomBytes(32).toBase64(base64Url);
    // Stores the token just presented as the previous one. Suppose A was exchanged for B but the
    // answer got lost: A still matches previous_hash and gives C, and B is void. Had B arrived and
    // been used, B would become the previous one and A would be void. Each renewal also moves the
    // end to 60 days from now.
    database_.run("UPDATE sessions SET refresh_hash = ?, previous_hash = ?, expires = ? WHERE id = ?",
                  {hashOf(next), hash, now() + sessionSeconds, row["id"]});
    return {{"access_token", accessToken(row["user_id"].toLongLong(), row["id"].toLongLong())},
            {"refresh_token", next},
            {"token_type", "bearer"}};
}

void Sessions::close(const QString& refreshToken) {
    const QByteArray hash = hashOf(refreshToken);
    // Accepts the previous token, too, so a client that missed its last renewal can still sign
    // out. An unknown token deletes nothing and raises no error.
    database_.run("DELETE FROM sessions WHERE refresh_hash = ? OR previous_hash = ?", {hash, hash});
}

void Sessions::closeAll(qint64 userId) {
    // The rows go before the listeners are called, so a client whose socket is cut cannot come
    // back with its old access token.
    database_.run("DELETE FROM sessions WHERE user_id = ?", {userId});
    for (const auto& leave : leaving_)
        leave(userId);
}

QString Sessions::accessToken(qint64 userId, qint64 session) const {
    const auto encoded = [](const QJsonObject& part) {
        return QJsonDocument(part).toJson(QJsonDocument::Compact).toBase64(base64Url);
    };
    // The random "jti" keeps two tokens for one session apart even when they are made within the
    // same second.
    const QByteArray text = encoded({{"alg", "HS256"}, {"typ", "JWT"}}) + '.' +
                            encoded({{"sub", QString::number(userId)},
                                     {"sid", session},
                                     {"jti", QString::fromLatin1(randomBytes(8).toHex())},
                                     {"exp", now() + accessTokenSeconds_}});
    return text + '.' + signature(text);
}

QByteArray Sessions::signature(const QByteArray& text) const {
    return QMessageAuthenticationCode::hash(text, key_, QCryptographicHash::Sha256).toBase64(base64Url);
}

#pragma once

#include "service/common/database.h"
#include "service/common/message.h"

#include <functional>
#include <vector>

/// Who sent a request.
struct User {
    qint64 id = 0;
    qint64 session = 0;
    QString username;
    QString email;
    bool isAdmin = false;
};

/// Signed-in devices. Each has a session with a refresh token, kept hashed and replaced at every use, and
/// gets access tokens: JWTs that end soon, or at once when the session goes.
class Sessions {
public:
    explicit Sessions(Database& database);

    /// The sender of a request; refuses with 401 when there is none. The device that it names counts as
    /// theirs from then on.
    User user(const Request& request) const;
    /// The same for a token that came another way, as in a socket's address.
    User userOfToken(const QByteArray& accessToken) const;

    /// A token record: "access_token", "refresh_token", "token_type". Refuses whoever is disabled, and
    /// everybody but administrators on a banned device.
    QJsonObject open(qint64 userId, const Request& request);
    QJsonObject refresh(const QString& refreshToken);
    void close(const QString& refreshToken);
    /// Also ends the sockets that their areas have open.
    void closeAll(qint64 userId);
    void whenAllClose(std::function<void(qint64 userId)> leave) { leaving_.push_back(std::move(leave)); }
    QString accessToken(const User& user) const { return accessToken(user.id, user.session); }

    void setAccessTokenSeconds(int seconds) { accessTokenSeconds_ = seconds; }

    std::function<bool(const QString& deviceId)> isBanned = [](const QString&) { return false; };

private:
    QString accessToken(qint64 userId, qint64 session) const;
    QByteArray signature(const QByteArray& text) const;
    void rememberDevice(qint64 userId, const Request& request) const;

    Database& database_;
    QByteArray key_;
    int accessTokenSeconds_ = 1800;
    std::vector<std::function<void(qint64 userId)>> leaving_;
};

#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What users have marked as favourites, one for each address. A record keeps whatever keys its client gave
/// it.
class Favorites {
public:
    Favorites(HttpServer& server, Database& database, Sessions& sessions);

    /// Adds it, or lays what it has over the user's record of the same "videoUrl": another machine may know
    /// more of it. One without an address is passed over.
    void add(qint64 userId, const QJsonObject& record);
    /// Addresses of this service's own media change with its port.
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

private:
    Reply add(Request request);
    Reply remove(Request request);
    Reply list(Request request);
    Reply sync(Request request);

    QJsonObject listOf(qint64 userId) const;

    Database& database_;
    Sessions& sessions_;
};

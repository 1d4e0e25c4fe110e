#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"
#include "service/rooms/room_addresses.h"

/// Finds out what files of the played drives play from, for people who have told their accounts there, and
/// for rooms whose addresses have run out. What it is told lasts as long as the service runs.
class NetdiskSources {
public:
    NetdiskSources(HttpServer& server, Sessions& sessions, RoomAddresses& addresses);

private:
    Reply keepCredential(Request request);
    Reply verify(Request request);
    Reply resolve(Request request);
    /// Empty for a source of another kind; refuses one that names no credential or file of its own.
    QString addressOf(const QString& source, const Request& request) const;

    Sessions& sessions_;
    /// The drive that each is for.
    QHash<QString, QString> credentials_;
};

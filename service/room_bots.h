#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// The bots that can be called into a room. Each stays until it is sent away.
class RoomBots : public QObject {
    Q_OBJECT

public:
    RoomBots(HttpServer& server, Sessions& sessions);

private:
    Reply status(Request request);
    Reply summon(Request request);
    Reply end(Request request);

    Sessions& sessions_;
    /// By the room's code.
    QHash<QString, QString> present_;
};

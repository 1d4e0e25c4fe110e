#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What clients tell and ask the service from inside a room, beside its socket: rooms that should not be, and
/// what is announced to every room.
class RoomReports {
public:
    RoomReports(HttpServer& server, Database& database, Sessions& sessions);

private:
    Reply report(Request request);
    Reply mine(Request request);
    Reply all(Request request);
    Reply process(Request request);
    Reply announcement(Request request);

    Database& database_;
    Sessions& sessions_;
};

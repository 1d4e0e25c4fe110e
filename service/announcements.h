#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What the service tells its users: announcements, those that pop up at the start until they are read.
class Announcements {
public:
    Announcements(HttpServer& server, Database& database, Sessions& sessions);

    /// Two that pop up among those of half a year.
    void addDemo();

private:
    Reply all(Request request);
    Reply unreadPopups(Request request);
    Reply markRead(Request request);

    Database& database_;
    Sessions& sessions_;
};

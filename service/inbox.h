#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What waits for a user at the start of the client: private messages and a survey. Neither can be written
/// on this service yet, so nothing ever waits; their features bring the tables and take these routes over.
class Inbox {
public:
    Inbox(HttpServer& server, Sessions& sessions);

private:
    Reply unreadCount(Request request);
    Reply activeSurvey(Request request);

    Sessions& sessions_;
};

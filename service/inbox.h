#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What waits for a user at the start of the client: a survey. None can be written on this service yet, so
/// nothing ever waits; its feature brings the tables and takes this route over.
class Inbox {
public:
    Inbox(HttpServer& server, Sessions& sessions);

private:
    Reply activeSurvey(Request request);

    Sessions& sessions_;
};

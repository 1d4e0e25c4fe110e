#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// One check-in a day for each user, and the points that come of it.
class CheckIns {
public:
    CheckIns(HttpServer& server, Database& database, Sessions& sessions);

    /// Some weeks of everybody's, today left out for the one who shows the client.
    void addDemo();

private:
    Reply status(Request request);
    Reply transactions(Request request);
    Reply checkIn(Request request);
    /// Of today, or of all days.
    Reply leaderboard(Request request);

    Database& database_;
    Sessions& sessions_;
};

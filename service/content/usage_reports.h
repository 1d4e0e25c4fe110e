#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// Each start of a client reports who uses it on what; that is a visit.
class UsageReports {
public:
    UsageReports(HttpServer& server, Database& database, Sessions& sessions);

private:
    Reply record(Request request);
    /// One record for each user and day.
    Reply visits(Request request);

    Database& database_;
    Sessions& sessions_;
};

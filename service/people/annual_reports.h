#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// A web page about what somebody has watched in the last full year, or since they came.
class AnnualReports {
public:
    AnnualReports(HttpServer& server, Database& database, Sessions& sessions);

private:
    Reply report(Request request);

    Database& database_;
    Sessions& sessions_;
};

#pragma once

#include "service/accounts/accounts.h"

/// What people have reported about each other, for the administrators, who may ban somebody for it.
class ReportedUsers {
public:
    ReportedUsers(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts);

    void addDemo();

private:
    Reply list(Request request);
    Reply ban(Request request);
    Reply unban(Request request);

    /// Whom the request's address names; refuses whoever nobody has reported.
    qint64 reportedIn(const Request& request) const;

    Database& database_;
    Sessions& sessions_;
    Accounts& accounts_;
};

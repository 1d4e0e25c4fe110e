#pragma once

#include "service/accounts/accounts.h"
#include "service/rooms/rooms.h"

/// People who want their account deleted. That waits for an administrator.
class AccountDeletions {
public:
    AccountDeletions(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts,
                     Rooms& rooms);

    void addDemo();

private:
    Reply list(Request request);
    Reply process(Request request);
    /// What others have of the person stays: reviews, messages. It comes from a deleted account from now on.
    void erase(qint64 userId);

    Database& database_;
    Accounts& accounts_;
    Rooms& rooms_;
};

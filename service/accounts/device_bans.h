#pragma once

#include "service/accounts/accounts.h"

/// Devices that nobody but administrators may use, by the id that each client sends along.
class DeviceBans {
public:
    DeviceBans(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts);

    /// Disables everybody who has used the device, and gives their number. An administrator would be locked
    /// out with them, and nobody left to lift the ban.
    int ban(const QString& deviceId, const QString& reason);
    void addDemo();

private:
    Reply list(Request request);
    Reply ban(Request request);
    Reply lift(Request request);

    Database& database_;
    Accounts& accounts_;
};

#pragma once

#include "service/accounts/device_bans.h"

/// The accounts as administrators see and change them.
class UserAdministration {
public:
    UserAdministration(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts,
                       DeviceBans& bans);

    /// What every account gets whose password is reset. Without one none can be.
    void setNewPassword(const QString& password) { newPassword_ = password; }

private:
    Reply list(Request request);
    Reply change(Request request);
    Task<Reply> resetPassword(Request request);
    Reply rooms(Request request);
    Reply messages(Request request);

    /// The account of the request's address.
    QJsonObject userOf(const Request& request) const;

    Database& database_;
    Sessions& sessions_;
    Accounts& accounts_;
    DeviceBans& bans_;
    QString newPassword_;
};

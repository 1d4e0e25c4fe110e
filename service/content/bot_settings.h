#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What the administrators have set about the bots of the rooms, and the accounts under which these speak.
/// The document is kept as it came, but for the key of the model, which nobody gets to see again.
class BotSettings {
public:
    BotSettings(HttpServer& server, Database& database, Sessions& sessions);

    struct Bot {
        QString id;
        User account;
        /// What one calls it by: its name and others.
        QStringList names;
        bool canBeSummoned = false;
    };
    /// Those that are switched on.
    std::vector<Bot> bots() const;
    bool maySummon(const User& user) const;
    /// One that is not shut, whether a bot speaks under it already or not.
    std::optional<User> account(qint64 id) const;

    std::function<void()> changed = [] {};

private:
    Reply show(Request request);
    Reply change(Request request);
    Reply listAccounts(Request request);
    Reply addAccount(Request request);
    /// Administrators may summon anyway.
    Reply findUsers(Request request);

    void addFirstBots();
    Json document() const;
    void save(const Json& document);
    qint64 add(const QString& username);

    Database& database_;
};

#pragma once

#include "app/sources/media_server/emby_provider.h"

/// What a person can do with the saved accounts. Each change is checked with its server first, and then holds
/// although the page that asked is closed; whether the server then opens a session is told by EmbyProvider.
/// Fails with a text for the person. App-wide.
class EmbyAccountChanges : public QObject {
    Q_OBJECT

public:
    struct Entered {
        QString serverUrl;
        QString username;
        /// Empty for an account without one; when editing, for the old one.
        QString password;
        QString serverName;
    };

    EmbyAccountChanges(EmbyAccountStore& accounts, EmbyService& service, EmbyProvider& provider,
                       Preferences& preferences, Clock& clock)
        : accounts_(accounts)
        , service_(service)
        , provider_(provider)
        , preferences_(preferences)
        , clock_(clock) {}

    /// The first account becomes the current one.
    Task<> addAccount(Entered entered);
    Task<> updateAccount(QString id, Entered entered);
    /// The account is the current one afterwards, also when it could not sign in and this fails.
    Task<> switchToAccount(QString id);
    /// The first of the remaining ones follows a current one.
    Task<> deleteAccount(QString id);

    /// Asks the servers for their names, when the last time is an hour ago or `isForced`.
    Task<> refreshServerNames(bool isForced);

private:
    /// Empty when the server does not say.
    Task<QString> ownNameOf(QString server);

    EmbyAccountStore& accounts_;
    EmbyService& service_;
    EmbyProvider& provider_;
    Preferences& preferences_;
    Clock& clock_;
};

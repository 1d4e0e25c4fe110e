#pragma once

#include "app/sources/webdav/webdav_account_store.h"
#include "app/sources/webdav/webdav_directory_cache.h"
#include "platform/async/latest_run.h"

/// The saved accounts on WebDAV and AList servers, and the connection to the current one. App-wide; the first
/// page that needs it opens it.
///
/// Server, user, password, token and listings belong to one account and change with it in one step, so
/// nothing of one ever reaches the other. What is still being asked for an account that is no longer current
/// ends as Cancelled.
class WebDavService : public QObject {
    Q_OBJECT

public:
    WebDavService(HttpClient& http, Preferences& preferences, Secrets& secrets, Clock& clock)
        : http_(http)
        , store_(preferences, secrets)
        , secrets_(secrets)
        , cache_(clock) {}

    /// Done when the saved accounts are there.
    Task<> open();

    const std::vector<WebDavAccount>& accounts() const { return saved_.accounts; }
    const QString& currentAccountId() const { return saved_.currentId; }
    /// None while nobody has an account.
    std::optional<WebDavAccount> currentAccount() const { return find(saved_.currentId); }
    std::optional<WebDavAccount> find(const QString& id) const;
    bool isConnected() const { return isConnected_; }
    bool isBusy() const { return running_ > 0; }
    /// Why the last connection failed; empty when it did not.
    const QString& lastError() const { return lastError_; }

    /// These try the server first, and change nothing when it does not let the user in. The newest one wins.
    ///
    /// Saves the account, in place of the one with its id or its user, and goes there.
    Task<bool> connect(WebDavAccount account);
    /// Saves a further account. The current one stays, unless it is the first.
    Task<bool> addAccount(WebDavAccount account);
    /// Ends what these two are trying.
    void dropTyped() { typedRun_.cancel(); }

    /// Makes it the current one, also when its server cannot be reached now.
    Task<bool> switchAccount(QString id);
    /// The first of those that are left takes its place.
    void deleteAccount(const QString& id);

    /// What lies in a folder of the current account, folders first. Connects when that has not worked before.
    /// Asks the server only for what it was not asked within the last minutes, or when told to.
    Task<WebDavFolder> list(QString folder, bool isForced = false);
    void clearCache() { cache_.clearAll(); }
    /// Where a file plays for everybody: AList's direct address, else the WebDAV address with the password.
    Task<QString> playAddress(WebDavAccount account, QString path);

signals:
    void changed();
    /// Another account is current, or it leads elsewhere now.
    void currentAccountChanged();

private:
    Task<> loadAccounts();
    Task<WebDavFolder> fetch(WebDavAccount account, QString folder);
    /// Sorts and caches them.
    Task<WebDavFolder> keepFolder(WebDavAccount account, QString folder, std::vector<DavEntry> entries);
    /// Gives the account with its newest token, and the address to which its server has led.
    Task<WebDavAccount> test(WebDavAccount account);
    /// None when the server did not let the user in; `lastError` says why.
    Task<std::optional<WebDavAccount>> outcomeOf(Task<WebDavAccount> testing);
    Task<bool> connectCurrent();
    Task<bool> openCurrent();
    QString keep(WebDavAccount account);
    void makeCurrent(const QString& id, bool isConnected);

    HttpClient& http_;
    WebDavAccountStore store_;
    Secrets& secrets_;
    WebDavDirectoryCache cache_;

    SavedWebDavAccounts saved_;
    bool isConnected_ = false;
    int running_ = 0;
    QString lastError_;
    std::optional<Task<>> loading_;
    std::optional<Task<bool>> connecting_;
    /// Of the current account, and of what a person has typed.
    LatestRun ownRun_;
    LatestRun typedRun_;
};

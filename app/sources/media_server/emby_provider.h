#pragma once

#include "app/core/app_context.h"
#include "app/sources/media_server/emby_response_cache.h"
#include "app/sources/media_server/emby_service.h"
#include "app/sources/media_server/media_items.h"
#include "platform/async/latest_run.h"

/// What every screen of the media server reads: who is signed in where, and the server's answers, some of
/// them from the cache. Loading fails with a text for the person. App-wide.
class EmbyProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(EmbyProvider)
    Q_PROPERTY(bool hasAccount READ hasAccount NOTIFY changed)
    Q_PROPERTY(QString accountId READ accountId NOTIFY changed)
    Q_PROPERTY(bool isLoggedIn READ isLoggedIn NOTIFY changed)
    Q_PROPERTY(bool isConnecting READ isConnecting NOTIFY changed)
    /// Why the server was not reached or let nobody in; empty when all is well.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Only the person can let the account in again, in its form.
    Q_PROPERTY(bool needsPassword READ needsPassword NOTIFY changed)
    Q_PROPERTY(QString serverName READ serverName NOTIFY changed)
    Q_PROPERTY(QString serverLogoUrl READ serverLogoUrl NOTIFY changed)
    Q_PROPERTY(bool cacheEnabled READ cacheEnabled WRITE setCacheEnabled NOTIFY changed)
    Q_PROPERTY(int cacheMinutes READ cacheMinutes WRITE setCacheDuration NOTIFY changed)

public:
    EmbyProvider(EmbyService& service, EmbyAccountStore& accounts, Preferences& preferences, Clock& clock,
                 const QString& cacheFile);

    /// Opens the session of the current account. Never fails: `problem` says what went wrong.
    Task<> initialize();
    /// Tries again where there is no session, as "重试" and coming back to the window do.
    Task<> refreshLoginState();

    bool hasAccount() const { return !accounts_.currentAccountId().isEmpty(); }
    bool isLoggedIn() const { return service_.isLoggedIn(); }
    bool isConnecting() const { return isConnecting_; }
    const QString& problem() const { return problem_; }
    bool needsPassword() const { return needsPassword_; }
    QString serverName() const;
    QString serverLogoUrl() const { return service_.addresses().serverLogo(); }
    EmbyAddresses addresses() const { return service_.addresses(); }
    /// What records are marked with, so that they lead back to this server.
    QString accountId() const { return accounts_.currentAccountId(); }

    Task<Json> getLibraries(bool isForced = false);
    Task<Json> getLatestItems(bool isForced, int count, QString libraryId = {});
    Task<Json> getNextUp(bool isForced = false);
    Task<Json> getResumeItems(bool isForced = false);
    /// Anew each time: the server picks them at random.
    Task<Json> getRecommendedItems();
    Task<Json> getSearchRecommendations();
    /// The address, as a text, of what one of an item's media sources plays: for the player and for rooms.
    Task<Json> getStreamUrl(QString itemId, Json mediaSource);
    /// Anything else that the server can be asked.
    Task<Json> ask(EmbyService::Question question) { return service_.ask(std::move(question)); }

    bool cacheEnabled() const { return cacheEnabled_; }
    void setCacheEnabled(bool isEnabled);
    int cacheMinutes() const { return cacheMinutes_; }
    void setCacheDuration(int minutes);
    Q_INVOKABLE void clearCache();

signals:
    void changed();
    /// What is on screen belongs to another account.
    void accountChanged();
    /// How far things were watched, and with it what to go on with.
    void watchedChanged();

private:
    Task<Json> cached(QString key, bool isForced, EmbyService::Question question);
    Task<Json> fetch(QString key, EmbyService::Question question);
    Task<> learnServerName();
    /// Forgets the answers for the account before.
    void followAccount();

    EmbyService& service_;
    EmbyAccountStore& accounts_;
    Preferences& preferences_;
    Clock& clock_;
    EmbyResponseCache cache_;
    LatestRun opening_;
    QString account_;
    QString problem_;
    bool needsPassword_ = false;
    bool isConnecting_ = false;
    bool cacheEnabled_;
    int cacheMinutes_;
    /// The requests under way, which others may wait for too.
    std::map<QString, Task<Json>> inFlight_;
};

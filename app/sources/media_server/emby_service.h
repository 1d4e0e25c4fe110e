#pragma once

#include "app/core/pending_work.h"
#include "app/sources/media_server/emby_account_store.h"
#include "app/sources/media_server/emby_api.h"

/// The session with the media server of the current account. App-wide.
///
/// Only a refusal ends a session. A server that cannot be reached keeps its token; the next opening tries
/// again. A change of account ends whatever was still being asked in the name of the one before: it is
/// Cancelled.
class EmbyService : public QObject {
    Q_OBJECT

public:
    /// A question to the server, such as [](EmbyApi& api) { return api.getNextUp(); }
    using Question = std::function<Task<Json>(EmbyApi&)>;

    EmbyService(HttpClient& http, Preferences& preferences, Secrets& secrets, EmbyAccountStore& accounts,
                PendingWork& pendingWork)
        : http_(http)
        , preferences_(preferences)
        , secrets_(secrets)
        , accounts_(accounts)
        , pendingWork_(pendingWork) {}

    /// Opens the session of the current account: with its last token, else with its password. Fails when the
    /// server refuses or cannot be reached.
    Task<> initialize();
    bool isLoggedIn() const { return client_ && client_->isLoggedIn(); }
    EmbyAddresses addresses() const { return client_ ? client_->addresses() : EmbyAddresses(); }

    /// Waits for a session that is being opened. Signs in again, once, when the server no longer knows its
    /// token.
    Task<Json> ask(Question question);

    struct Server {
        /// Where it really is, when the entered address leads on.
        QString address;
        /// Empty when it has none.
        QString name;
    };
    /// Signs in and out again. Nothing of it is kept.
    Task<Server> checkCredentials(QString server, QString username, QString password);
    Task<QString> serverNameOf(QString server);

    /// Tells the server what is being played. Never fails, and finishes although its page is closed.
    void report(const EmbyPlayback& playback) { pendingWork_.add(sendReport(playback)); }

signals:
    void sessionChanged();
    /// The server has learned where a film or an episode was left.
    void playbackStopped();

private:
    Task<> openSession();
    Task<> ready();
    Task<> signIn();
    Task<> renewSession(QString refusedToken);
    Task<> sendReport(EmbyPlayback playback);
    EmbyApi::Session savedSession(const EmbyAccount& account);
    void saveSession(const EmbyAccount& account);
    void forgetSession();
    /// Made once for this installation.
    QString deviceId();

    HttpClient& http_;
    Preferences& preferences_;
    Secrets& secrets_;
    EmbyAccountStore& accounts_;
    PendingWork& pendingWork_;
    std::unique_ptr<EmbyApi> client_;
    std::optional<Task<>> opening_;
    std::optional<Task<>> renewing_;
};

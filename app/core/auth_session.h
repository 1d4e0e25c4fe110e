#pragma once

#include "app/core/api_client.h"
#include "app/core/app_context.h"
#include "app/core/pending_work.h"
#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// Who is signed in. Screens listen to changed(); features send their requests through sendAuthorized.
///
/// One object for the whole run. What a request brings back after its session has ended is dropped, so
/// signing out always holds.
class AuthSession : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(AuthSession)
    Q_PROPERTY(bool isSignedIn READ isSignedIn NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isInitialised READ isInitialised NOTIFY changed)
    Q_PROPERTY(qint64 userId READ userId NOTIFY changed)
    Q_PROPERTY(QString username READ username NOTIFY changed)
    Q_PROPERTY(QString email READ email NOTIFY changed)
    Q_PROPERTY(bool isAdmin READ isAdmin NOTIFY changed)
    Q_PROPERTY(QString avatarUrl READ avatarUrl NOTIFY changed)
    Q_PROPERTY(QString backgroundUrl READ backgroundUrl NOTIFY changed)

public:
    AuthSession(ApiClient& api, Preferences& preferences, Secrets& secrets, PendingWork& pendingWork);

    /// Restores the session once, at start-up.
    Task<> loadFromPreferences();

    /// These fail with the service's own text or a fixed one.
    Task<> login(QString username, QString password);
    Task<> requestLoginCode(QString email);
    Task<> loginWithCode(QString email, QString code);
    Task<> requestEmailChange(QString newEmail, QString password);
    Task<> confirmEmailChange(QString newEmail, QString code);

    /// Never fails: a reload that does not succeed leaves all as it is.
    Task<> refreshUserInfo();
    /// The service has taken a change of the own profile; what is none stays as it is.
    void applyProfileUpdate(const std::optional<QString>& avatarUrl,
                            const std::optional<QString>& backgroundUrl,
                            const std::optional<QString>& username);
    /// Forgets the session at once; the service is told in the background.
    Task<> logout();
    Task<> clearLocalSession();
    /// An access token that holds for a minute at least, for sockets; none when signed out.
    Task<std::optional<QString>> validToken();

    /// A request as the signed-in user. Fails with "未登录" or "登录已过期，请重新登录"; any other status is
    /// the caller's to judge, with extractErrorDetail for its text. Cancelled when the session has ended
    /// meanwhile: the answer is not for whoever has signed in since.
    Task<HttpReply> sendAuthorized(QString url, QString method = QStringLiteral("GET"), ApiBody body = {},
                                   ApiClient::Timeout timeout = {}, HttpHeaders headers = {});

    bool isSignedIn() const { return !api_.accessToken().isEmpty(); }
    bool isLoading() const { return isLoading_; }
    bool isInitialised() const { return isInitialised_; }
    qint64 userId() const { return user_.id; }
    /// Whose records are at hand. Still theirs after they have signed out, until another user signs in: their
    /// pages save while they close.
    qint64 recordOwnerId() const { return isSignedIn() ? user_.id : lastUserId_; }
    const QString& username() const { return user_.username; }
    const QString& email() const { return user_.email; }
    bool isAdmin() const { return user_.isAdmin; }
    const QString& avatarUrl() const { return user_.avatarUrl; }
    const QString& backgroundUrl() const { return user_.backgroundUrl; }

signals:
    void changed();
    /// The session has ended, by the person or by the service.
    void signedOut();
    /// The service ends it; what is open is still there. The text tells the person why.
    void expired(const QString& reason);

private:
    struct User {
        qint64 id = 0;
        QString username;
        QString email;
        bool isAdmin = false;
        QString avatarUrl;
        QString backgroundUrl;
    };

    Task<> applyClientIdentity();
    Task<> signIn(std::function<Task<HttpReply>()> request, QString fallback);
    Task<> applyLoginResult(Json tokens);
    Task<TokenRefreshOutcome> refreshAccessToken();
    Task<> notifyServerLogout(QString refreshToken);
    Task<HttpReply> postPlain(QString path, Json body, milliseconds timeout);
    /// False, and all stays as it is, when the record lacks what makes somebody a user.
    bool takeUser(const Json& record);
    void storeTokens();
    void storeUser();
    void setLoading(bool loading);

    ApiClient& api_;
    Preferences& preferences_;
    Secrets& secrets_;
    PendingWork& pendingWork_;
    QString refreshToken_;
    User user_;
    qint64 lastUserId_ = 0;
    bool isLoading_ = false;
    bool isInitialised_ = false;
};

/// The "detail" text of a refusal, or the fallback when it has none that can be shown.
QString extractErrorDetail(const HttpReply& reply, const QString& fallback);

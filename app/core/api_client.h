#pragma once

#include "platform/http/http_client.h"

#include <QDateTime>

/// How a refresh of the access token ended.
enum class TokenRefreshOutcome { refreshed, failed, sessionExpired };

class ApiTimeoutException : public HttpTimeoutError {
public:
    explicit ApiTimeoutException(milliseconds limit);
};
class ApiNetworkException : public HttpConnectionError {
public:
    ApiNetworkException();
    using HttpConnectionError::HttpConnectionError;
};
class ApiHandshakeException : public HttpHandshakeError {
public:
    explicit ApiHandshakeException(QString detail);
};

/// What a request sends: JSON, the fields of a form, text as it is, or nothing. It brings its type along.
class ApiBody {
public:
    ApiBody() = default;
    ApiBody(const Json& json);
    ApiBody(FormFields fields);
    ApiBody(QByteArray text)
        : body_(std::move(text)) {}

private:
    friend class ApiClient;
    decltype(HttpRequest::body) body_;
    QString contentType_;
};

/// The client of our own service. Adds the client's headers, for the API host only; keeps the access token
/// fresh, with one refresh however many requests need it; and gives the three ways in which no answer
/// comes their texts. Any status is a result: the caller judges it. A request on which nothing moves for
/// 30 s ends with ApiTimeoutException, whatever limit the caller sets.
///
/// It also decides what counts as an answer of the service. A web page is none, unless the request accepts
/// "text/html": a hotel's Wi-Fi or a web server sent it, and the request fails with ApiNetworkException. An
/// error that comes with status 200 gets the status that it names itself.
///
/// A request belongs to the session in which it began. When that ends while the request waits for a newer
/// token it is Cancelled, so nothing is ever said in the name of whoever signs in next.
///
/// An address is a path of the service ("/users/me") or a whole URL. Most features call the service
/// through AuthSession::sendAuthorized.
class ApiClient : public QObject {
    Q_OBJECT

public:
    using Timeout = std::optional<milliseconds>;

    ApiClient(HttpClient& http, Clock& clock, QString baseUrl);

    Task<HttpReply> get(QString url, HttpHeaders headers = {}, Timeout timeout = {});
    Task<HttpReply> post(QString url, ApiBody body = {}, HttpHeaders headers = {}, Timeout timeout = {});
    Task<HttpReply> put(QString url, ApiBody body = {}, HttpHeaders headers = {}, Timeout timeout = {});
    Task<HttpReply> remove(QString url, HttpHeaders headers = {}, Timeout timeout = {});
    /// The method by name, in any case. Others than these four are refused.
    Task<HttpReply> request(QString method, QString url, ApiBody body = {}, HttpHeaders headers = {},
                            Timeout timeout = {});
    /// An upload that its caller has built. It is never sent twice.
    Task<HttpReply> sendPrepared(HttpRequest request);
    /// One exchange as it is. Who fetches a newer token cannot wait for one.
    Task<HttpReply> attempt(HttpRequest request);

    bool isApiHost(const QString& url) const;
    HttpHeaders buildHeaders(const QString& url, HttpHeaders callerHeaders) const;
    /// True when it added who the user is.
    bool applyAuthHeaders(HttpRequest& request) const;
    /// For connections that live long: done when the access token has a minute left.
    Task<> ensureFreshToken();

    const QString& baseUrl() const { return baseUrl_; }
    QString absoluteUrl(const QString& url) const;
    const QString& accessToken() const { return accessToken_; }
    /// Grows with each sign-in and sign-out.
    int session() const { return session_; }
    /// Somebody signed in; with an empty token nobody is.
    void beginSession(const QString& accessToken);
    /// The session goes on with a newer token.
    void renewToken(const QString& accessToken) { accessToken_ = accessToken; }
    void setIdentity(const QString& deviceId, const QString& userAgent);
    /// Requests wait for it, so that the first ones also tell who they come from.
    void setIdentityReady(Task<> ready) { identityReady_ = std::move(ready); }
    void setTokenRefresher(std::function<Task<TokenRefreshOutcome>()> refresher);
    void setSessionExpiredCallback(std::function<Task<>()> callback);

private:
    void noteServiceTime(const HttpReply& reply);
    HttpReply withStatusInside(HttpReply reply) const;
    Task<HttpReply> sendWithFreshToken(HttpRequest request);
    /// What a request waits for before it is sent.
    Task<> prepare(QString url);
    Task<> refreshIfExpiringSoon();
    Task<TokenRefreshOutcome> refreshTokenOnce();
    Task<TokenRefreshOutcome> runRefresher();
    Task<TokenRefreshOutcome> replaceToken(QString refusedToken);
    /// Unless the session has a newer token, or has ended already.
    Task<> expireSession(QString refusedToken);

    HttpClient& http_;
    Clock& clock_;
    QString baseUrl_;
    QString deviceId_;
    QString userAgent_;
    std::optional<Task<>> identityReady_;
    /// How far the clock of this computer is behind the service's, which decides when a token ends.
    milliseconds behindService_{0};
    QString accessToken_;
    int session_ = 0;
    std::function<Task<TokenRefreshOutcome>()> tokenRefresher_;
    std::function<Task<>()> sessionExpired_;
    std::optional<Task<TokenRefreshOutcome>> refreshInFlight_;
    bool hasRefreshFailed_ = false;
};

/// When a token ends, as it says itself; none when it does not.
std::optional<QDateTime> tokenExpiry(const QString& token);
/// Whether an access token ends within a minute. One that does not tell its end never does.
bool isTokenExpiringSoon(const QString& token, const QDateTime& now);

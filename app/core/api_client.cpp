#include "app/core/api_client.h"

#include "platform/curl/curl_library.h"
#include "platform/text/date_text.h"
#include "platform/text/url_text.h"

namespace {
constexpr milliseconds longestSilence = 30s;
/// Far more than any list of the service has, and less than would fill a small machine.
constexpr qint64 mostBytes = 32 << 20;
/// Errors are short, and long lists need not be read twice.
constexpr qsizetype longestError = 4096;

/// The service speaks JSON. Gateways, too, send pages, but their status tells what became of the request.
bool isStrangersPage(const HttpReply& reply) {
    QByteArrayView body = QByteArrayView(reply.body).trimmed();
    if (body.startsWith("\xEF\xBB\xBF"))
        body = body.sliced(3).trimmed();
    return body.startsWith('<') && reply.status < 500 && reply.status != 413;
}

} // namespace

ApiTimeoutException::ApiTimeoutException(milliseconds limit)
    : HttpTimeoutError(limit, QStringLiteral("请求超时，请稍后重试")) {}
ApiNetworkException::ApiNetworkException()
    : HttpConnectionError(QStringLiteral("网络连接失败，请检查网络后重试")) {}
ApiHandshakeException::ApiHandshakeException(QString detail)
    : HttpHandshakeError(std::move(detail),
                         QStringLiteral("安全连接验证失败，请检查系统时间或更新客户端后重试")) {}

ApiBody::ApiBody(const Json& json)
    : body_(jsonBytes(json))
    , contentType_(QStringLiteral("application/json")) {}
ApiBody::ApiBody(FormFields fields)
    : body_(std::move(fields))
    , contentType_(QStringLiteral("application/x-www-form-urlencoded")) {}

ApiClient::ApiClient(HttpClient& http, Clock& clock, QString baseUrl)
    : http_(http)
    , clock_(clock)
    , baseUrl_(std::move(baseUrl)) {}

Task<HttpReply> ApiClient::get(QString url, HttpHeaders headers, Timeout timeout) {
    return request(QStringLiteral("GET"), std::move(url), {}, std::move(headers), timeout);
}
Task<HttpReply> ApiClient::post(QString url, ApiBody body, HttpHeaders headers, Timeout timeout) {
    return request(QStringLiteral("POST"), std::move(url), std::move(body), std::move(headers), timeout);
}
Task<HttpReply> ApiClient::put(QString url, ApiBody body, HttpHeaders headers, Timeout timeout) {
    return request(QStringLiteral("PUT"), std::move(url), std::move(body), std::move(headers), timeout);
}
Task<HttpReply> ApiClient::remove(QString url, HttpHeaders headers, Timeout timeout) {
    return request(QStringLiteral("DELETE"), std::move(url), {}, std::move(headers), timeout);
}

Task<HttpReply> ApiClient::request(QString method, QString url, ApiBody body, HttpHeaders headers,
                                   Timeout timeout) {
    static const QStringList methods{"GET", "POST", "PUT", "DELETE"};
    if (!methods.contains(method.toUpper()))
        throw Failure(QStringLiteral("不支持的 HTTP 方法: ") + method);
    if (!body.contentType_.isEmpty() && !headers.contains(QStringLiteral("Content-Type")))
        headers.set(QStringLiteral("Content-Type"), body.contentType_);
    HttpRequest request{.method = method.toUpper(),
                        .url = absoluteUrl(url),
                        .headers = std::move(headers),
                        .body = std::move(body.body_),
                        .timeout = timeout,
                        // Who has more patience waits as long for the first byte.
                        .idleTimeout = std::max(timeout.value_or(0ms), longestSilence),
                        .maxBytes = mostBytes};
    co_return withStatusInside(co_await sendWithFreshToken(std::move(request)));
}

/// Errors like {"code": 500, "data": null} may come with status 200. Only a real 401 ends the session.
HttpReply ApiClient::withStatusInside(HttpReply reply) const {
    if (reply.status != 200 || reply.body.size() > longestError || !isApiHost(reply.url))
        return reply;
    const qint64 code = intAt(reply.json().value_or(Json()), "code");
    if (code >= 400 && code < 600)
        reply.status = long(code);
    return reply;
}

QString ApiClient::absoluteUrl(const QString& url) const {
    return url.startsWith('/') ? baseUrl_ + url : url;
}

bool ApiClient::isApiHost(const QString& url) const { return isSameOrigin(url, baseUrl_); }

HttpHeaders ApiClient::buildHeaders(const QString& url, HttpHeaders headers) const {
    if (!isApiHost(url))
        return headers;
    const auto addMissing = [&](const QString& name, const QString& value) {
        if (!value.isEmpty() && !headers.contains(name))
            headers.set(name, value);
    };
    headers.set(QStringLiteral("X-Client-Auth"), QStringLiteral("v2"));
    headers.set(QStringLiteral("X-Client-Survey"), QStringLiteral("v2"));
    addMissing(QStringLiteral("X-Device-Id"), deviceId_);
    addMissing(QStringLiteral("User-Agent"), userAgent_);
    if (!accessToken_.isEmpty())
        headers.set(QStringLiteral("Authorization"), QStringLiteral("Bearer ") + accessToken_);
    return headers;
}

bool ApiClient::applyAuthHeaders(HttpRequest& request) const {
    request.headers = buildHeaders(request.url, std::move(request.headers));
    return isApiHost(request.url) && !accessToken_.isEmpty();
}

Task<HttpReply> ApiClient::attempt(HttpRequest request) {
    const bool isOurs = isApiHost(request.url);
    const bool isPageWanted = request.headers.value("Accept") == "text/html";
    HttpReply reply;
    try {
        reply = co_await http_.send(std::move(request));
    } catch (const HttpTimeoutError& error) {
        throw ApiTimeoutException(error.limit());
    } catch (const HttpHandshakeError& error) {
        throw ApiHandshakeException(error.detail());
    } catch (const HttpConnectionError&) {
        throw ApiNetworkException();
    }
    if (isOurs && isStrangersPage(reply) && !(isPageWanted && reply.isSuccess()))
        throw ApiNetworkException(QStringLiteral("收到的不是服务的答复，请检查网络是否需要登录"));
    noteServiceTime(reply);
    co_return reply;
}

void ApiClient::noteServiceTime(const HttpReply& reply) {
    const QDateTime time = timeInHeader(reply.headers.value("Date"));
    if (isApiHost(reply.url) && time.isValid())
        behindService_ = milliseconds(clock_.now().msecsTo(time));
}

Task<HttpReply> ApiClient::sendWithFreshToken(HttpRequest request) {
    co_await prepare(request.url);
    const int session = session_;
    const HttpHeaders callerHeaders = request.headers;
    const bool carriesToken = applyAuthHeaders(request);
    QString sentToken = accessToken_;
    HttpReply reply = co_await attempt(request);
    if (!carriesToken || reply.status != 401 || session != session_)
        co_return reply;

    const TokenRefreshOutcome outcome = co_await replaceToken(sentToken);
    if (outcome == TokenRefreshOutcome::failed || session != session_)
        co_return reply;
    if (outcome == TokenRefreshOutcome::refreshed) {
        request.headers = buildHeaders(request.url, callerHeaders);
        sentToken = accessToken_;
        reply = co_await attempt(request);
        if (reply.status != 401)
            co_return reply;
    }
    co_await expireSession(sentToken);
    co_return reply;
}

Task<HttpReply> ApiClient::sendPrepared(HttpRequest request) {
    co_await prepare(request.url);
    const int session = session_;
    if (!request.idleTimeout)
        request.idleTimeout = longestSilence;
    const bool carriesToken = applyAuthHeaders(request);
    const QString sentToken = accessToken_;
    HttpReply reply = co_await attempt(std::move(request));
    if (carriesToken && reply.status == 401 && session == session_) {
        const TokenRefreshOutcome outcome = co_await replaceToken(sentToken);
        if (outcome == TokenRefreshOutcome::sessionExpired)
            co_await expireSession(sentToken);
    }
    co_return withStatusInside(std::move(reply));
}

Task<TokenRefreshOutcome> ApiClient::replaceToken(QString refusedToken) {
    // Another request may have had it refreshed while this one was under way.
    if (accessToken_ != refusedToken)
        co_return TokenRefreshOutcome::refreshed;
    co_return co_await refreshTokenOnce();
}

Task<> ApiClient::prepare(QString url) {
    const bool isSomebodys = !accessToken_.isEmpty();
    const int session = session_;
    co_await curlReady();
    if (!isApiHost(url))
        co_return;
    if (identityReady_)
        co_await *identityReady_;
    // A service that left the last refresh unanswered would hold up every click: the request goes on with
    // the token that there is, and waits only when that is refused.
    const Task<> refresh = refreshIfExpiringSoon();
    if (!hasRefreshFailed_)
        co_await refresh;
    if (isSomebodys && session != session_)
        throw Cancelled();
}

Task<> ApiClient::ensureFreshToken() { return refreshIfExpiringSoon(); }

Task<> ApiClient::refreshIfExpiringSoon() {
    const QDateTime serviceTime = clock_.now().addMSecs(behindService_.count());
    if (tokenRefresher_ && isTokenExpiringSoon(accessToken_, serviceTime))
        co_await refreshTokenOnce();
}

Task<TokenRefreshOutcome> ApiClient::refreshTokenOnce() {
    if (!tokenRefresher_)
        co_return TokenRefreshOutcome::sessionExpired;
    if (!refreshInFlight_ || refreshInFlight_->isDone())
        refreshInFlight_ = runRefresher();
    const Task<TokenRefreshOutcome> refresh = *refreshInFlight_;
    const int session = session_;
    const TokenRefreshOutcome outcome = co_await refresh;
    if (session == session_)
        hasRefreshFailed_ = outcome == TokenRefreshOutcome::failed;
    co_return outcome;
}

Task<TokenRefreshOutcome> ApiClient::runRefresher() {
    try {
        co_return co_await tokenRefresher_();
    } catch (const Failure&) {
        co_return TokenRefreshOutcome::failed;
    }
}

Task<> ApiClient::expireSession(QString refusedToken) {
    if (sessionExpired_ && accessToken_ == refusedToken)
        co_await sessionExpired_();
}

void ApiClient::beginSession(const QString& accessToken) {
    ++session_;
    accessToken_ = accessToken;
    refreshInFlight_.reset();
    hasRefreshFailed_ = false;
}

void ApiClient::setIdentity(const QString& deviceId, const QString& userAgent) {
    deviceId_ = deviceId;
    userAgent_ = userAgent;
}
void ApiClient::setTokenRefresher(std::function<Task<TokenRefreshOutcome>()> refresher) {
    tokenRefresher_ = std::move(refresher);
}
void ApiClient::setSessionExpiredCallback(std::function<Task<>()> callback) {
    sessionExpired_ = std::move(callback);
}

std::optional<QDateTime> tokenExpiry(const QString& token) {
    const QStringList parts = token.split('.');
    if (parts.size() != 3)
        return std::nullopt;
    const auto decoded = QByteArray::fromBase64Encoding(parts[1].toLatin1(), QByteArray::Base64UrlEncoding);
    const auto payload = decoded ? parseJson(*decoded) : std::nullopt;
    if (!payload || !valueAt(*payload, "exp").is_number_integer())
        return std::nullopt;
    return QDateTime::fromSecsSinceEpoch(intAt(*payload, "exp"));
}

bool isTokenExpiringSoon(const QString& token, const QDateTime& now) {
    const std::optional<QDateTime> expiry = tokenExpiry(token);
    return expiry && *expiry <= now.addSecs(60);
}

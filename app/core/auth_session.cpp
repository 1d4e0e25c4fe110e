#include "app/core/auth_session.h"

#include "app/core/client_identity.h"
#include "platform/text/log.h"

namespace {

const QString tokenKey = QStringLiteral("token");
const QString refreshTokenKey = QStringLiteral("refresh_token");
const QString sessionExpired = QStringLiteral("登录已过期，请重新登录");
const QStringList userKeys{"username", "email", "user_id", "isAdmin", "avatarUrl", "backgroundUrl"};

} // namespace

QString extractErrorDetail(const HttpReply& reply, const QString& fallback) {
    const auto body = reply.json();
    const QString detail = body ? textAt(*body, "detail") : QString();
    return detail.isEmpty() ? fallback : detail;
}

AuthSession::AuthSession(ApiClient& api, Preferences& preferences, Secrets& secrets, PendingWork& pendingWork)
    : api_(api)
    , preferences_(preferences)
    , secrets_(secrets)
    , pendingWork_(pendingWork) {
    api_.setIdentityReady(applyClientIdentity());
    api_.setTokenRefresher([this] { return refreshAccessToken(); });
    api_.setSessionExpiredCallback([this] {
        emit expired(sessionExpired);
        return clearLocalSession();
    });
}

Task<> AuthSession::applyClientIdentity() {
    try {
        const ClientIdentity identity = co_await ClientIdentity::current();
        api_.setIdentity(identity.deviceId.value_or(QString()), identity.userAgent());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("解析设备标识失败，请求将不带设备标识: ") + failure.message());
    }
}

Task<> AuthSession::loadFromPreferences() {
    if (isInitialised_ || isLoading_)
        co_return;
    setLoading(true);
    co_await secrets_.ready();
    refreshToken_ = secrets_.text(refreshTokenKey).value_or(QString());
    api_.beginSession(secrets_.text(tokenKey).value_or(QString()));
    user_ = {.id = preferences_.integer("user_id").value_or(0),
             .username = preferences_.text("username").value_or(QString()),
             .email = preferences_.text("email").value_or(QString()),
             .isAdmin = preferences_.boolean("isAdmin").value_or(false),
             .avatarUrl = preferences_.text("avatarUrl").value_or(QString()),
             .backgroundUrl = preferences_.text("backgroundUrl").value_or(QString())};
    lastUserId_ = user_.id;
    isInitialised_ = true;
    setLoading(false);
    if (isSignedIn())
        co_await refreshUserInfo();
}

Task<> AuthSession::login(QString username, QString password) {
    FormFields fields{{"username", username}, {"password", password}};
    return signIn([this, fields] { return api_.post("/token", fields); }, QStringLiteral("登录失败"));
}

Task<> AuthSession::loginWithCode(QString email, QString code) {
    const Json body{{"email", email}, {"verification_code", code}};
    return signIn([this, body] { return api_.post("/login-with-code", body); }, QStringLiteral("登录失败"));
}

Task<> AuthSession::signIn(std::function<Task<HttpReply>()> request, QString fallback) {
    setLoading(true);
    const Finally done(this, [this] { setLoading(false); });
    // A refusal must not look like the end of an older session.
    api_.beginSession({});
    user_ = {};
    const HttpReply reply = co_await request();
    const auto tokens = reply.json();
    if (reply.status != 200 || !tokens || textAt(*tokens, "access_token").isEmpty())
        throw Failure(extractErrorDetail(reply, fallback));
    co_await applyLoginResult(*tokens);
}

Task<> AuthSession::applyLoginResult(Json tokens) {
    refreshToken_ = textAt(tokens, "refresh_token");
    api_.beginSession(textAt(tokens, "access_token"));
    const int session = api_.session();
    HttpReply reply;
    try {
        reply = co_await api_.get("/users/me");
    } catch (const Failure&) {
        // Nobody is half signed in.
        if (session == api_.session()) {
            refreshToken_.clear();
            api_.beginSession({});
        }
        throw;
    }
    if (session != api_.session())
        throw Failure(sessionExpired);
    storeTokens();
    const auto record = reply.json();
    if (reply.status == 200 && record)
        takeUser(*record);
}

Task<> AuthSession::requestLoginCode(QString email) {
    const Json body{{"email", email}};
    const HttpReply reply = co_await api_.post("/login-with-code-request", body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("验证码发送失败")));
}

Task<> AuthSession::requestEmailChange(QString newEmail, QString password) {
    const Json body{{"new_email", newEmail}, {"password", password}};
    const HttpReply reply = co_await sendAuthorized("/users/me/email/change-request", "POST", body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("验证码发送失败")));
}

Task<> AuthSession::confirmEmailChange(QString newEmail, QString code) {
    const Json body{{"new_email", newEmail}, {"verification_code", code}};
    const HttpReply reply = co_await sendAuthorized("/users/me/email/change", "POST", body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("换绑失败")));
    const Json answer = reply.json().value_or(Json());
    user_.email = textAt(answer, "email", newEmail);
    if (const QString token = textAt(answer, "access_token"); !token.isEmpty()) {
        api_.renewToken(token);
        storeTokens();
    }
    storeUser();
    emit changed();
}

Task<> AuthSession::refreshUserInfo() {
    logLine(QStringLiteral("\n=== 开始刷新用户信息 ==="));
    const int session = api_.session();
    try {
        const HttpReply reply = co_await api_.get("/users/me");
        logLine(QStringLiteral("响应状态码: %1").arg(reply.status));
        const auto record = reply.json();
        if (reply.status != 200 || !record || session != api_.session())
            co_return;
        logLine(QStringLiteral("获取到用户数据: ") + jsonText(*record));
        if (!takeUser(*record))
            throw Failure(QStringLiteral("用户资料不完整"));
        logLine(QStringLiteral("=== 用户信息刷新完成 ===\n"));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("刷新用户信息失败: ") + failure.message());
    }
}

void AuthSession::applyProfileUpdate(const std::optional<QString>& avatarUrl,
                                     const std::optional<QString>& backgroundUrl,
                                     const std::optional<QString>& username) {
    user_.avatarUrl = avatarUrl.value_or(user_.avatarUrl);
    user_.backgroundUrl = backgroundUrl.value_or(user_.backgroundUrl);
    user_.username = username.value_or(user_.username);
    logLine(QStringLiteral("更新后的状态: avatarUrl: %1, backgroundUrl: %2")
                .arg(user_.avatarUrl, user_.backgroundUrl));
    storeUser();
    emit changed();
}

Task<TokenRefreshOutcome> AuthSession::refreshAccessToken() {
    if (refreshToken_.isEmpty())
        co_return TokenRefreshOutcome::sessionExpired;
    const int session = api_.session();
    const Json body{{"refresh_token", refreshToken_}};
    HttpReply reply;
    try {
        reply = co_await postPlain("/auth/refresh", body, 15s);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("刷新令牌请求失败: ") + failure.message());
        co_return TokenRefreshOutcome::failed;
    }
    if (session != api_.session())
        co_return TokenRefreshOutcome::failed;
    if (reply.status == 401) {
        refreshToken_.clear();
        secrets_.remove(refreshTokenKey);
        co_return TokenRefreshOutcome::sessionExpired;
    }
    if (reply.status != 200) {
        logLine(QStringLiteral("刷新令牌失败，HTTP %1").arg(reply.status));
        co_return TokenRefreshOutcome::failed;
    }
    const auto tokens = reply.json();
    if (!tokens)
        logLine(QStringLiteral("解析刷新响应失败: 不是 JSON"));
    const QString accessToken = tokens ? textAt(*tokens, "access_token") : QString();
    if (accessToken.isEmpty())
        co_return TokenRefreshOutcome::failed;
    api_.renewToken(accessToken);
    if (const QString refreshToken = textAt(*tokens, "refresh_token"); !refreshToken.isEmpty())
        refreshToken_ = refreshToken;
    storeTokens();
    co_return TokenRefreshOutcome::refreshed;
}

Task<> AuthSession::logout() {
    const QString refreshToken = refreshToken_;
    co_await clearLocalSession();
    if (!refreshToken.isEmpty())
        pendingWork_.add(notifyServerLogout(refreshToken));
}

Task<> AuthSession::notifyServerLogout(QString refreshToken) {
    try {
        const Json body{{"refresh_token", refreshToken}};
        co_await postPlain("/auth/logout", body, 5s);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("通知服务端登出失败，仅清理本地: ") + failure.message());
    }
}

Task<> AuthSession::clearLocalSession() {
    logLine(QStringLiteral("清理本地会话..."));
    const bool wasSignedIn = isSignedIn();
    refreshToken_.clear();
    api_.beginSession({});
    user_ = {};
    secrets_.remove(tokenKey);
    secrets_.remove(refreshTokenKey);
    for (const QString& key : userKeys)
        preferences_.remove(key);
    logLine(QStringLiteral("已清除所有本地存储"));
    emit changed();
    if (wasSignedIn)
        emit signedOut();
    logLine(QStringLiteral("会话清理完成"));
    co_return;
}

Task<std::optional<QString>> AuthSession::validToken() {
    if (!isSignedIn())
        co_return std::nullopt;
    co_await api_.ensureFreshToken();
    co_return isSignedIn() ? std::optional(api_.accessToken()) : std::nullopt;
}

Task<HttpReply> AuthSession::sendAuthorized(QString url, QString method, ApiBody body,
                                            ApiClient::Timeout timeout, HttpHeaders headers) {
    if (!isSignedIn())
        throw Failure(QStringLiteral("未登录"));
    const int session = api_.session();
    HttpReply reply;
    try {
        reply = co_await api_.request(method, url, std::move(body), std::move(headers), timeout);
    } catch (const Failure&) {
        if (session != api_.session())
            throw Cancelled();
        throw;
    }
    if (reply.status == 401)
        throw Failure(sessionExpired);
    if (session != api_.session())
        throw Cancelled();
    co_return reply;
}

/// Past the usual pipeline, which would wait for the very refresh that this may be.
Task<HttpReply> AuthSession::postPlain(QString path, Json body, milliseconds timeout) {
    HttpRequest request{.method = "POST",
                        .url = api_.absoluteUrl(path),
                        .headers = {{"Content-Type", "application/json"}},
                        .body = jsonBytes(body),
                        .timeout = timeout};
    return api_.attempt(std::move(request));
}

bool AuthSession::takeUser(const Json& record) {
    if (intAt(record, "id") == 0 || textAt(record, "username").isEmpty())
        return false;
    user_ = {.id = intAt(record, "id"),
             .username = textAt(record, "username"),
             .email = textAt(record, "email"),
             .isAdmin = flagAt(record, "is_admin"),
             .avatarUrl = textAt(record, "avatar_url"),
             .backgroundUrl = textAt(record, "background_url")};
    lastUserId_ = user_.id;
    storeTokens();
    storeUser();
    logLine(QStringLiteral("本地存储已更新"));
    emit changed();
    return true;
}

void AuthSession::storeTokens() {
    secrets_.set(tokenKey, api_.accessToken());
    if (refreshToken_.isEmpty())
        secrets_.remove(refreshTokenKey);
    else
        secrets_.set(refreshTokenKey, refreshToken_);
}

void AuthSession::storeUser() {
    preferences_.set("username", user_.username);
    preferences_.set("email", user_.email);
    preferences_.set("user_id", user_.id);
    preferences_.set("isAdmin", user_.isAdmin);
    const auto setOrRemove = [this](const QString& key, const QString& text) {
        if (text.isEmpty())
            preferences_.remove(key);
        else
            preferences_.set(key, text);
    };
    setOrRemove("avatarUrl", user_.avatarUrl);
    setOrRemove("backgroundUrl", user_.backgroundUrl);
}

void AuthSession::setLoading(bool loading) {
    isLoading_ = loading;
    emit changed();
}

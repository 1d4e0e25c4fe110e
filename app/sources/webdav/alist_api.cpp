/*
 * Asks AList's interface for a token or a file's direct address by way of post(), which sends JSON
 * and returns the answer's data. A Failure from post() is logged and becomes an empty string, so
 * callers can go on with WebDAV.
 */
#include "app/sources/webdav/alist_api.h"

#include "app/sources/webdav/webdav_addresses.h"
#include "platform/text/log.h"

namespace {

/// The answer's "data"; fails with the server's own words.
Task<Json> post(HttpClient& http, QString url, QString token, Json body) {
    HttpRequest request{.method = "POST", .url = std::move(url), .timeout = 10s};
    request.headers.set("Content-Type", "application/json");
    // The login has no token yet and goes out without this header.
    if (!token.isEmpty())
        request.headers.set("Authorization", token);
    request.body = jsonBytes(body);
    const HttpReply reply = co_await http.send(std::move(request));
    if (reply.status != 200)
        throw Failure(QStringLiteral("状态码: %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    // AList reports errors in the body: HTTP 200 with a code of 401 still fails here, with the
    // server's message.
    if (intAt(answer, "code") != 200)
        throw Failure(textAt(answer, "message"));
    co_return valueAt(answer, "data");
}

} // namespace

// The account is a copy because the coroutine can outlast the caller's; http is only referred to
// and must live until the end.
Task<QString> loginAList(HttpClient& http, WebDavAccount account) {
    const QString url = alistPlaceOf(account.server, {}).origin + "/api/auth/login";
    const Json body{{"username", account.username}, {"password", account.password}};
    try {
        const Task<Json> posting = post(http, url, {}, body);
        const Json data = co_await posting;
        co_return textAt(data, "token");
    } catch (const Failure& failure) {
        logLine(QStringLiteral("登录AList失败: ") + failure.message());
    }
    co_return QString();
}

Task<QString> fetchAlistRawUrl(HttpClient& http, WebDavAccount account, QString path) {
    const AlistPlace place = alistPlaceOf(account.server, path);
    const Json body{{"path", place.path}, {"password", ""}};
    try {
        const Task<Json> posting = post(http, place.origin + "/api/fs/get", account.alistToken, body);
        const Json data = co_await posting;
        co_return textAt(data, "raw_url");
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取AList raw_url失败，将使用WebDAV URL: ") + failure.message());
    }
    co_return QString();
}

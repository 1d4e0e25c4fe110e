/*
 * Asks a WebDAV server whether it is there and what lies in a folder. Both calls build their
 * request with requestTo, which gives them the same sign-in and limits, and accept a single
 * status: 200 for OPTIONS and 207 for PROPFIND. Anything else becomes a WebDavError, whose text
 * reasonOf chooses. A good listing is parsed by readMultistatus in the background while the
 * coroutine waits.
 */
#include "platform/webdav/webdav_client.h"

#include "platform/http/http_redirect.h"
#include "platform/text/url_text.h"

namespace {

// A property added here also needs a branch in readProperty, which drops those it does not know.
const QByteArray wantedProperties =
    R"(<?xml version="1.0" encoding="utf-8"?><d:propfind xmlns:d="DAV:"><d:prop><d:displayname/>)"
    R"(<d:resourcetype/><d:getcontentlength/><d:getcontenttype/><d:getetag/><d:getlastmodified/>)"
    R"(</d:prop></d:propfind>)";

/// Without the "/" at its end.
QString placeOf(QString url) {
    while (url.endsWith('/'))
        url.chop(1);
    return url;
}

// The host is compared before the status is looked at, because a 401 from another host says
// nothing of the password typed in.
QString reasonOf(const QString& url, const HttpReply& reply) {
    // The password does not go there, and whether that is right only the person knows.
    if (!isSameHost(url, reply.url))
        return QStringLiteral("服务器转到了另一个地址，如果信任它，请直接填写：") +
               redactAddress(placeOf(reply.url));
    switch (reply.status) {
    // Comes from a listing, as findWebDavServer takes 200 for success.
    case 200:
        return QStringLiteral("服务器响应格式不正确，可能不是标准的WebDAV服务器");
    case 401:
    case 403:
        return QStringLiteral("认证失败，请检查用户名和密码");
    case 404:
        return QStringLiteral("服务器上没有这个路径 (404)");
    case 405:
        return QStringLiteral("服务器拒绝WebDAV请求，请检查WebDAV路径设置（点击高级选项）");
    default:
        return QStringLiteral("服务器返回状态码 %1").arg(reply.status);
    }
}

// A folder is asked for with "/" at its end; an empty one gives the server's address and "/". The
// limit 64 << 20 is 67,108,864 bytes.
HttpRequest requestTo(const WebDavServer& server, const char* method, const QString& folder) {
    return {.method = method,
            .url = server.addressOf(folder) + '/',
            .connectTimeout = 10s,
            .idleTimeout = 10s,
            .signIn = server.user,
            .maxBytes = 64 << 20};
}

} // namespace

WebDavError::WebDavError(const QString& url, const HttpReply& reply)
    : Failure(reasonOf(url, reply))
    , status_(reply.status) {}

QString WebDavServer::addressOf(const QString& path) const {
    QString result = address;
    // Each segment is encoded by itself, so the slashes between them stay separators while "#" or
    // "%" in a name does not. Empty segments vanish: "/a//b" and "/a/b" give the same address.
    for (const QString& segment : path.split('/', Qt::SkipEmptyParts))
        result += '/' + pathSegment(segment);
    return result;
}

// The server comes by value because the coroutine keeps its parameters while it waits; http is a
// reference and has to outlive the task.
Task<> findWebDavServer(HttpClient& http, WebDavServer server) {
    HttpRequest request = requestTo(server, "OPTIONS", {});
    request.headers.set("Depth", "0");
    const HttpReply reply = co_await http.send(std::move(request));
    if (reply.status != 200)
        throw WebDavError(server.address, reply);
}

Task<DavListing> listWebDavFolder(HttpClient& http, WebDavServer server, QString folder,
                                  std::optional<CancelToken> cancel) {
    HttpRequest request = requestTo(server, "PROPFIND", folder);
    // The folder and what lies directly in it, which is why readMultistatus has to take the folder
    // out again.
    request.headers.set("Depth", "1");
    request.headers.set("Content-Type", "application/xml;charset=UTF-8");
    request.headers.set("Accept", "application/xml,text/xml");
    request.headers.set("Accept-Charset", "utf-8");
    request.body = wantedProperties;
    request.cancel = std::move(cancel);
    const HttpReply reply = co_await http.send(std::move(request));
    if (reply.status != 207)
        throw WebDavError(server.address, reply);
    // The lambda captures its own xml and folder, so the worker reads no variable of this
    // coroutine.
    const Task<std::vector<DavEntry>> reading =
        inBackground([xml = reply.body, folder] { return readMultistatus(xml, folder); });
    std::vector<DavEntry> entries = co_await reading;
    co_return DavListing{std::move(entries), placeOf(reply.url)};
}

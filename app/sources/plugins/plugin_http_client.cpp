/*
 * Sends a request under fixed limits of time and size, turns a failed connection or an
 * unsuccessful status into a Failure, and decodes the body on a worker by its Content-Type.
 */
#include "app/sources/plugins/plugin_http_client.h"

#include "platform/html/html_text.h"
#include "platform/text/log.h"

namespace {
constexpr qint64 mostBytes = 10'000'000;
}

Task<QString> PluginHttpClient::text(HttpRequest request) {
    // The limits set here replace those that the caller's request came with.
    request.connectTimeout = 10s;
    request.idleTimeout = 10s;
    // One that sends a byte now and then is never idle.
    request.timeout = 30s;
    request.maxBytes = mostBytes;
    const Task<HttpReply> asking = http_.send(std::move(request));
    HttpReply reply;
    try {
        reply = co_await asking;
    } catch (const HttpConnectionError& error) {
        logLine(error.message());
        throw Failure(QStringLiteral("网络连接失败，请检查网络后重试"));
    }
    if (!reply.isSuccess())
        throw Failure(QStringLiteral("网站返回 %1").arg(reply.status));
    const Task<QString> decoding = inBackground(
        [body = reply.body, type = reply.headers.value("Content-Type")] { return htmlText(body, type); });
    co_return co_await decoding;
}

/*
 * Sends requests to sources and turns connection, handshake and refused-address errors into
 * SourceProblem with a text for the person. testSource asks through askSource with a shorter limit
 * of 8 s and sums the reply up in one line.
 */
#include "app/sources/cms/source_request.h"

#include "app/sources/cms/source_exchange.h"

namespace {

/// Someone may paste the link of a film where a list is wanted.
constexpr qint64 mostBytes = 20'000'000;

} // namespace

Task<HttpReply> askSource(HttpClient& http, QString address, milliseconds timeout) {
    HttpRequest request{.url = std::move(address), .timeout = timeout, .maxBytes = mostBytes};
    request.headers = {{"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36"},
                       {"Accept", "application/json, text/plain, */*"}};
    // Other exceptions pass through unchanged, so a caller has to expect more than SourceProblem.
    try {
        HttpReply reply = co_await http.send(std::move(request));
        co_return reply;
    } catch (const HttpConnectionError&) {
        throw SourceProblem(QStringLiteral("网络连接失败，请检查网络设置"));
    } catch (const HttpHandshakeError&) {
        throw SourceProblem(QStringLiteral("HTTP请求失败"));
    } catch (const HttpRefusedUrlError&) {
        throw SourceProblem(QStringLiteral("HTTP请求失败"));
    }
}

Task<SourceTestResult> testSource(HttpClient& http, const Clock& clock, QString address) {
    const milliseconds start = clock.elapsed();
    const HttpReply reply = co_await askSource(http, buildSourceTestUrl(address), 8s);
    // Taken before the body is parsed, so the time shown covers the request alone.
    const QString time = QString::number((clock.elapsed() - start).count());
    SourceTestResult result{.isOk = reply.isSuccess()};
    if (!result.isOk) {
        result.message = QStringLiteral("HTTP %1").arg(reply.status);
        co_return result;
    }
    // The lambda holds its own copy of the body for the worker to read.
    const auto reading = [body = reply.body] { return parseJson(body); };
    const auto inWorker = inBackground(reading);
    const std::optional<Json> answer = co_await inWorker;
    // From here on isOk stays true: a reply that is no JSON changes the message and not the
    // verdict.
    if (!answer)
        result.message = time + QStringLiteral(" ms · 格式待确认");
    else if (answer->is_object() && answer->contains("list"))
        result.message = QStringLiteral("%1 ms · %2 条").arg(time).arg(listAt(*answer, "list").size());
    else
        result.message = time + QStringLiteral("ms");
    co_return result;
}

#include "platform/http/http_redirect.h"

#include "platform/http/http_errors.h"
#include "platform/text/url_text.h"

namespace {

void dropBody(HttpRequest& request) {
    request.body = std::monostate();
    for (const char* name : {"Content-Type", "Content-Length", "Content-Encoding"})
        request.headers.remove(name);
}

HttpHeaders harmlessOf(const HttpHeaders& headers) {
    HttpHeaders kept;
    for (const char* name :
         {"Accept", "Accept-Language", "Accept-Encoding", "Content-Type", "Depth", "Range", "User-Agent"})
        if (headers.contains(name))
            kept.add(name, headers.value(name));
    return kept;
}

} // namespace

std::optional<HttpRequest> redirected(const HttpRequest& request, const HttpReply& reply) {
    const int status = reply.status;
    const bool redirects = status == 301 || status == 302 || status == 303 || status == 307 || status == 308;
    const QString location = reply.headers.value("Location");
    if (!redirects || location.isEmpty())
        return {};

    HttpRequest next = request;
    next.url = resolveUrl(request.url, location);
    if (next.url.isEmpty())
        throw HttpRefusedUrlError(QStringLiteral("重定向的地址无效"));
    const bool becomesGet =
        (status == 303 && request.method != "HEAD") || (status < 303 && request.method == "POST");
    if (becomesGet) {
        next.method = "GET";
        dropBody(next);
    }
    if (urlOrigin(next.url) != urlOrigin(request.url))
        next.headers = harmlessOf(next.headers);
    if (!isSameHost(request.url, next.url))
        next.signIn.reset();
    return next;
}

bool isSameHost(const QString& url, const QString& other) {
    const auto isSecure = [](const QString& address) {
        return urlOrigin(address).startsWith(QLatin1String("https:"));
    };
    return urlHost(url) == urlHost(other) && (isSecure(other) || !isSecure(url));
}

#pragma once

#include "platform/async/cancel.h"
#include "platform/clock/clock.h"
#include "platform/http/http_headers.h"
#include "platform/text/json.h"

#include <variant>

/// Fields of a form, in their order, not yet encoded.
using FormFields = std::vector<std::pair<QString, QString>>;

/// One part of a multipart form: its bytes, or a file that is read while it is sent.
struct MultipartField {
    QString name;
    QByteArray data;
    QString filePath;
    /// What the server is told; a file has its own name and type when these are empty.
    QString fileName;
    QString contentType;
};
using Multipart = std::vector<MultipartField>;

/// Who the user is on a server that asks for it, as file servers do.
struct HttpSignIn {
    QString user;
    QString password;

    bool operator==(const HttpSignIn&) const = default;
};

struct HttpRequest {
    QString method = "GET";
    QString url;
    HttpHeaders headers;
    std::variant<std::monostate, QByteArray, FormFields, Multipart> body;

    /// For the whole exchange, redirects included; for reaching a server, 60 s when not set; and for a
    /// pause in which nothing moves either way. Each ends the request with HttpTimeoutError.
    std::optional<milliseconds> timeout, connectTimeout, idleTimeout;
    /// Takes the place of idleTimeout until the body begins: some servers fetch it from elsewhere first.
    std::optional<milliseconds> firstByteTimeout;

    /// Given only when the server asks (Basic, or Digest where it can), and never to another host that it
    /// redirects to. An answer of 401 then says that it was refused.
    std::optional<HttpSignIn> signIn;
    /// Decides the headers in place of `headers`, for the address itself and for each that it redirects
    /// to. Without it, another server is told neither who the user is (Authorization, Cookie) nor any
    /// header but the harmless ones.
    std::function<HttpHeaders(const QString& url)> headersFor;
    /// With 0 the redirecting reply itself is the result.
    int maxRedirects = 10;
    /// The size at which a body ends the request with an error. What is kept in memory has one anyway, of
    /// 16 MB: 1 MB can unpack to 2 GB, and JSON takes twenty times its size once it is read.
    std::optional<qint64> maxBytes;
    /// The body comes as it lies on the server, never packed for the way: so its size is known, and the rest
    /// of it can be asked for later.
    bool isFile = false;
    std::optional<CancelToken> cancel;
};

struct HttpReply {
    long status = 0;
    HttpHeaders headers;
    QByteArray body;
    /// Where the reply came from, after redirects.
    QString url;

    bool isSuccess() const { return status >= 200 && status < 300; }
    /// The body in the charset that the reply names; without one, JSON is UTF-8 and all else Latin-1.
    QString text() const;
    /// None when the body is not JSON.
    std::optional<Json> json() const { return parseJson(body); }
};

/// Takes the body of a successful reply piece by piece, as it comes. Its error ends the request.
using HttpSink = std::function<void(const HttpReply& head, QByteArrayView piece)>;

/// Told how much of a body has come, and its whole size or -1 when the server does not say.
using HttpProgress = std::function<void(qint64 received, qint64 total)>;

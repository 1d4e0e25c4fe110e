#pragma once

#include "platform/http/http_errors.h"
#include "platform/http/http_message.h"

class CurlLoop;

/// The client for every http and https request of the process. Lives on the UI thread, as long as the
/// application.
///
///     HttpRequest request{.url = address, .timeout = 15s};
///     const HttpReply reply = co_await http.send(request);
///
/// A reply of any status is a result; the errors of http_errors.h say that there was none. It follows
/// redirects, keeps connections for later requests, unpacks what comes packed and keeps no cookies.
/// Certificates are always checked. A request goes on when nobody awaits it: cancel it by its token.
class HttpClient : public QObject {
    Q_OBJECT

public:
    explicit HttpClient(Clock& clock);
    ~HttpClient() override;

    Task<HttpReply> send(HttpRequest request);

    /// Writes the body to a file, which appears under its name, or replaces the one there, only once it
    /// is complete. A reply without success leaves no file and has its body in the result.
    Task<HttpReply> download(HttpRequest request, QString path, HttpProgress progress = {});

    /// Hands the body of a successful reply to `sink`, in place of HttpReply::body. The sink is never called
    /// any more once the request is cancelled.
    Task<HttpReply> receive(HttpRequest request, HttpSink sink, HttpProgress progress = {});

    /// Trusts further root certificates beside the system's, for all later requests and for sockets.
    /// Requests over https wait until that is done. Throws when the bytes hold no certificate.
    void addTrustedRoots(const QByteArray& pem);

private:
    Task<HttpReply> follow(HttpRequest request, HttpSink sink, HttpProgress progress);

    /// For what is sent next.
    CurlLoop& loop();

    Task<> trustAlso(QByteArray pem);

    Clock& clock_;
    std::vector<std::unique_ptr<CurlLoop>> loops_;
    QByteArray trustedRoots_;
    std::optional<Task<>> addingRoots_;
};

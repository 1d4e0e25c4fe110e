#pragma once

#include "platform/http/http_client.h"
#include "platform/webdav/multistatus.h"

/// The files of one user on one server.
struct WebDavServer {
    /// Without a "/" at its end: "https://example.org/dav".
    QString address;
    HttpSignIn user;

    /// Where a path of a DavEntry is: "https://example.org/dav/Ep%20%231.mkv".
    QString addressOf(const QString& path) const;
};

/// The server has answered, but not with what was asked.
class WebDavError : public Failure {
public:
    explicit WebDavError(long status);

    long status() const { return status_; }

private:
    long status_;
};

/// Fails when there is no WebDAV server. That there is one says nothing of the password.
Task<> findWebDavServer(HttpClient& http, WebDavServer server);

/// What lies in a folder, in the server's order. A worker reads the answer, which can be long.
Task<std::vector<DavEntry>> listWebDavFolder(HttpClient& http, WebDavServer server, QString folder,
                                             std::optional<CancelToken> cancel = {});

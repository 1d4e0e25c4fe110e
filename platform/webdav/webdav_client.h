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
    /// The answer to a request for `url`.
    WebDavError(const QString& url, const HttpReply& reply);

    long status() const { return status_; }

private:
    long status_;
};

/// Fails when there is no WebDAV server. That there is one says nothing of the password.
Task<> findWebDavServer(HttpClient& http, WebDavServer server);

struct DavListing {
    /// In the server's order.
    std::vector<DavEntry> entries;
    /// Where the folder is, as WebDavServer::addressOf names it: the server may have led there from
    /// elsewhere.
    QString address;
};

/// What lies in a folder. A worker reads the answer, which can be long.
Task<DavListing> listWebDavFolder(HttpClient& http, WebDavServer server, QString folder,
                                  std::optional<CancelToken> cancel = {});

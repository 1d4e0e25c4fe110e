#pragma once

#include "platform/webdav/webdav_client.h"

/// A server's address as a person types it, in the two fields of the form.
struct TypedServer {
    QString address;
    /// Where its files begin: "/dav".
    QString path;

    /// The whole address; empty when there can be no such server. A path that the address has already is not
    /// added once more.
    QString joined() const;
    /// Takes the usual paths off a whole address.
    static TypedServer split(const QString& server);
};

/// Where a file plays for everybody in a room: the address brings the user and the password along.
QString buildAuthenticatedUrl(const WebDavServer& server, const QString& path);
bool hasPassword(const QString& address);
/// What everybody in a room with such addresses gets, as a SourceRoom takes it.
inline const QString secretOfServer = QStringLiteral("这个服务器的用户名和密码");

/// The same file as AList's own interface names it. That lies beside the folder "dav" of its address.
struct AlistPlace {
    /// What its addresses begin with: "https://example.org".
    QString origin;
    QString path;
};
AlistPlace alistPlaceOf(const QString& server, const QString& path);

/*
 * Converts server addresses between the forms the app needs: the two typed fields and the whole
 * address, an address with user and password in it, and the origin and path for AList. Most of it
 * rests on pathStart(), which parts the host from the path.
 */
#include "app/sources/webdav/webdav_addresses.h"

#include "platform/text/url_text.h"

#include <QUrl>

namespace {

QString withoutSlashes(QString text) {
    while (text.endsWith('/'))
        text.chop(1);
    return text;
}

/// Where the path of an address begins, or its end.
qsizetype pathStart(const QString& address) {
    const qsizetype start = address.indexOf('/', address.indexOf(QLatin1String("://")) + 3);
    return start < 0 ? address.size() : start;
}

} // namespace

QString TypedServer::joined() const {
    QString server = address.trimmed();
    if (!server.startsWith(QLatin1String("http://")) && !server.startsWith(QLatin1String("https://")))
        server.prepend(QLatin1String("http://"));
    server = withoutSlashes(server);
    QString folder = withoutSlashes(path.trimmed());
    if (!folder.isEmpty() && !folder.startsWith('/'))
        folder.prepend('/');
    if (!server.mid(pathStart(server)).endsWith(folder))
        server += folder;
    return withoutSlashes(resolveUrl({}, server));
}

TypedServer TypedServer::split(const QString& server) {
    // "/remote.php/webdav" does not match "/dav" first, because the slash must match too.
    for (const char* known : {"/dav", "/remote.php/webdav", "/seafdav"})
        if (const QLatin1String path(known); server.mid(pathStart(server)).endsWith(path))
            return {server.chopped(path.size()), path};
    return {server, {}};
}

QString buildAuthenticatedUrl(const WebDavServer& server, const QString& path) {
    const QString user = queryComponent(server.user.user) + ':' + queryComponent(server.user.password) + '@';
    QString address = server.addressOf(path);
    return address.insert(address.indexOf(QLatin1String("://")) + 3, user);
}

// An "@" in a file's name does not count, since the path is cut off first.
bool hasPassword(const QString& address) { return address.left(pathStart(address)).contains('@'); }

AlistPlace alistPlaceOf(const QString& server, const QString& path) {
    const qsizetype start = pathStart(server);
    const QStringList folders = server.mid(start).split('/', Qt::SkipEmptyParts);
    const qsizetype dav = folders.indexOf(QLatin1String("dav"));
    if (dav < 0)
        return {server, path};
    QString origin = server.left(start);
    for (const QString& folder : folders.first(dav))
        origin += '/' + folder;
    QString file;
    for (const QString& folder : folders.sliced(dav + 1))
        file += '/' + QUrl::fromPercentEncoding(folder.toUtf8());
    return {origin, file + path};
}

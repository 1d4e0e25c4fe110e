#include "platform/voice/gstreamer/ice_address.h"

#include <QUrl>

namespace {

/// What follows "scheme:", with or without slashes; none when the scheme is another.
std::optional<QByteArray> afterScheme(const QString& url, const QString& scheme) {
    const QString start = scheme + QLatin1Char(':');
    if (!url.startsWith(start, Qt::CaseInsensitive))
        return {};
    QString rest = url.mid(start.size());
    while (rest.startsWith(QLatin1Char('/')))
        rest.remove(0, 1);
    return rest.isEmpty() ? std::nullopt : std::optional(rest.toUtf8());
}

} // namespace

std::optional<QByteArray> stunAddress(const QString& url) {
    const auto host = afterScheme(url, QStringLiteral("stun"));
    return host ? std::optional("stun://" + *host) : std::nullopt;
}

std::optional<QByteArray> turnAddress(const QString& url, const IceServer& server) {
    for (const char* scheme : {"turn", "turns"})
        if (const auto host = afterScheme(url, QLatin1String(scheme)))
            return QByteArray(scheme) + "://" + QUrl::toPercentEncoding(server.username) + ':' +
                   QUrl::toPercentEncoding(server.credential) + '@' + *host;
    return {};
}

QStringList mediaIds(const QString& sdp) {
    QStringList ids;
    const QString mark = QStringLiteral("a=mid:");
    for (const QString& line : sdp.split(QLatin1Char('\n'))) {
        if (line.startsWith(QStringLiteral("m=")))
            ids.append(QString());
        else if (line.startsWith(mark) && !ids.isEmpty())
            ids.last() = line.mid(mark.size()).trimmed();
    }
    return ids;
}

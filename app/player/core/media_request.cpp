#include "app/player/core/media_request.h"

#include <QRegularExpression>
#include <QUrl>

namespace {

/// Between one program and the next host, which another one must not say for it.
bool isOfConnection(const QString& name) {
    static const QStringList names{"host", "content-length", "transfer-encoding", "connection", "upgrade"};
    return names.contains(name, Qt::CaseInsensitive);
}

/// Where a cookie goes: the hosts of one owner share their last two names, and numbers have no owner. The
/// player compares it with the end of a host and its port, as an address has them.
QString cookieDomain(const QUrl& address) {
    static const QRegularExpression number("^[0-9.]+$");
    const QString host = address.host();
    const QString port = address.port() < 0 ? QString() : ':' + QString::number(address.port());
    const QStringList names = host.split('.');
    // "example.com.cn": short names before a country's are no owner's.
    const bool isShared = names.last().size() == 2 && names.value(names.size() - 2).size() <= 3;
    const qsizetype ownNames = isShared ? 3 : 2;
    if (host.contains(':') || number.match(host).hasMatch() || names.size() <= ownNames)
        return host + port;
    return '.' + names.mid(names.size() - ownNames).join('.') + port;
}

QString cookieJar(const QString& header, const QUrl& address) {
    QStringList jar;
    for (const QString& cookie : header.split(';', Qt::SkipEmptyParts))
        jar << cookie.trimmed() + "; path=/; domain=" + cookieDomain(address);
    return jar.join('\n');
}

/// What a "Basic" header says; empty for any other, and for a name alone, which the player would not send.
QByteArray nameAndPassword(const QString& authorization) {
    const QByteArray user = authorization.startsWith("basic ", Qt::CaseInsensitive)
                                ? QByteArray::fromBase64(authorization.mid(6).toLatin1())
                                : QByteArray();
    return user.contains(':') ? user : QByteArray();
}

/// "https://name:password@host/…": the player answers with it when this very host asks.
QString withPassword(const QString& address, const QByteArray& user) {
    const qsizetype host = address.indexOf("://") + 3;
    return address.left(host) + QString::fromLatin1(user.toPercentEncoding(":")) + '@' + address.mid(host);
}

} // namespace

HttpHeaders mediaHeaders(const QMap<QString, QString>& wanted) {
    HttpHeaders headers;
    for (auto header = wanted.begin(); header != wanted.end(); ++header) {
        const QString name = header.key().trimmed();
        const QString value = QString(header.value()).remove('\r').remove('\n').remove(QChar(0)).trimmed();
        if (HttpHeaders::isName(name) && !isOfConnection(name) && !value.isEmpty() && !headers.contains(name))
            headers.set(name, value);
    }
    return headers;
}

MediaRequest mediaRequest(const QString& address, const QMap<QString, QString>& headers) {
    MediaRequest request{.address = address};
    const QUrl url(address);
    for (const auto& [name, value] : mediaHeaders(headers)) {
        const QString kind = name.toLower();
        // The player asks for the ranges it needs; a foreign one would keep it from seeking.
        if (kind == "range")
            continue;
        if (kind == "user-agent")
            request.userAgent = value;
        else if (kind == "cookie" && !url.host().isEmpty())
            request.cookies = cookieJar(value, url);
        else if (const QByteArray user = nameAndPassword(value); kind == "authorization" && !user.isEmpty())
            request.address = withPassword(address, user);
        else
            request.fields.append((kind == "referrer" ? "Referer" : name) + ": " + value);
    }
    return request;
}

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

/// What a "Basic" header says; none for any other, and for a name alone, which the player would not send.
std::optional<HttpSignIn> nameAndPassword(const QString& authorization) {
    const QByteArray user = authorization.startsWith("basic ", Qt::CaseInsensitive)
                                ? QByteArray::fromBase64(authorization.mid(6).toLatin1())
                                : QByteArray();
    const qsizetype colon = user.indexOf(':');
    if (colon < 0)
        return {};
    return HttpSignIn{QString::fromUtf8(user.left(colon)), QString::fromUtf8(user.mid(colon + 1))};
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

QString withSignIn(const QString& address, const HttpSignIn& signIn) {
    const qsizetype host = address.indexOf("://") + 3;
    const auto encoded = [](const QString& text) {
        return QString::fromLatin1(text.toUtf8().toPercentEncoding());
    };
    return address.left(host) + encoded(signIn.user) + ':' + encoded(signIn.password) + '@' +
           address.mid(host);
}

MediaRequest mediaRequest(const MediaSource& source) {
    MediaRequest request{.address = source.signIn ? withSignIn(source.url, *source.signIn) : source.url};
    const QUrl url(source.url);
    for (const auto& [name, value] : mediaHeaders(source.headers)) {
        const QString kind = name.toLower();
        // The player asks for the ranges it needs; a foreign one would keep it from seeking.
        if (kind == "range")
            continue;
        if (kind == "user-agent") {
            request.userAgent = value;
        } else if (kind == "cookie" && !url.host().isEmpty()) {
            request.cookies = cookieJar(value, url);
        } else if (const auto user = nameAndPassword(value); kind == "authorization" && user) {
            request.address = withSignIn(source.url, *user);
            request.isPasswordVolunteered = true;
        } else {
            request.fields.append((kind == "referrer" ? "Referer" : name) + ": " + value);
        }
    }
    return request;
}

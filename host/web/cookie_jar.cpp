/*
 * Mirrors the cookies of a web engine's store in a list, kept current by the store's signals. A
 * request's cookies are then found by filtering that list by host, path and scheme.
 */
#include "host/web/cookie_jar.h"

#include <QWebEngineCookieStore>

namespace {
bool isFor(const QNetworkCookie& cookie, const QUrl& address) {
    // The host gets a point in front for the comparison, so .a.b holds for a.b and x.a.b but not
    // for xa.b.
    const QString host = address.host();
    const QString domain = cookie.domain();
    // With a point before it, it holds for the hosts below too.
    const bool isDomain =
        domain.startsWith(u'.') ? (u'.' + host).endsWith(domain, Qt::CaseInsensitive) : host == domain;
    const QString path = address.path().isEmpty() ? QStringLiteral("/") : address.path();
    const QString folder = cookie.path().isEmpty() ? QStringLiteral("/") : cookie.path();
    // The added slash keeps whole folders apart: /a holds for /a and /a/b but not for /ab.
    const bool isPath = path == folder || path.startsWith(folder.endsWith(u'/') ? folder : folder + u'/');
    return isDomain && isPath && (!cookie.isSecure() || address.scheme() == QLatin1String("https"));
}
} // namespace

CookieJar::CookieJar(QWebEngineCookieStore& store)
    : store_(store) {
    // Name, domain and path identify a cookie, so a changed value replaces the old one.
    const auto remove = [this](const QNetworkCookie& cookie) {
        cookies_.removeIf([&](const QNetworkCookie& known) { return known.hasSameIdentifier(cookie); });
    };
    connect(&store, &QWebEngineCookieStore::cookieAdded, this, [this, remove](const QNetworkCookie& cookie) {
        remove(cookie);
        cookies_ << cookie;
    });
    connect(&store, &QWebEngineCookieStore::cookieRemoved, this, remove);
    // Comes after the connections, through which the stored cookies arrive.
    store.loadAllCookies();
}

QString CookieJar::cookiesFor(const QUrl& address) const {
    QStringList pairs;
    for (const QNetworkCookie& cookie : cookies_)
        if (isFor(cookie, address))
            pairs << QString::fromUtf8(cookie.name() + '=' + cookie.value());
    return pairs.join(QStringLiteral("; "));
}

void CookieJar::clear() {
    store_.deleteAllCookies();
    cookies_.clear();
}

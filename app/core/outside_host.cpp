/*
 * Picks the address of an outside service: the configured one if it is https with a host or http
 * on loopback, otherwise the built-in one.
 */
#include "app/core/outside_host.h"

#include "app/core/app_config_provider.h"
#include "platform/text/url_text.h"

#include <QUrl>

QString addressOf(const AppContext& context, const OutsideHost& host) {
    const Json& hosts = context.get<AppConfigProvider>().valueAtPath(QStringLiteral("hosts"));
    QString named = textAt(hosts, host.name).trimmed();
    while (named.endsWith('/'))
        named.chop(1);
    const QUrl url(named, QUrl::StrictMode);
    const bool isSafe = (url.scheme() == "https" && !url.host().isEmpty()) ||
                        (url.scheme() == "http" && isLoopbackHost(url.host()));
    // A missing name is empty and has no scheme, so it ends here too.
    return isSafe ? named : QString::fromLatin1(host.address);
}

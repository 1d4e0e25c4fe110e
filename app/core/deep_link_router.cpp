#include "app/core/deep_link_router.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QUrl>

namespace {

/// How the web pages of the service spell each kind.
constexpr std::pair<const char*, const char*> kinds[] = {{"room", "r"}, {"dynamic", "d"}};

} // namespace

std::optional<DeepLink> parseDeepLink(const QString& link, const QString& apiOrigin) {
    const QUrl url(link);
    const bool isOwnScheme = url.scheme() == QLatin1String("kivora");
    if (!isOwnScheme && (url.host().isEmpty() || url.host() != urlHost(apiOrigin)))
        return {};
    QStringList path = url.path(QUrl::FullyEncoded).split('/').mid(1);
    const QString written = isOwnScheme ? url.host() : path.value(0);
    const QString target = QUrl::fromPercentEncoding(path.value(isOwnScheme ? 0 : 1).toUtf8());
    if (target.isEmpty())
        return {};
    for (const auto& [kind, onTheWeb] : kinds)
        if (written == QLatin1String(isOwnScheme ? kind : onTheWeb))
            return DeepLink{QLatin1String(kind), target};
    return {};
}

DeepLinkRouter::DeepLinkRouter(ApiClient& api, AuthSession& session, Notices& notices)
    : api_(api)
    , session_(session)
    , notices_(notices) {}

void DeepLinkRouter::handleLink(const QString& link) {
    logLine(QStringLiteral("Deep link received: ") + redactAddress(link));
    handleAppLink(link);
}

bool DeepLinkRouter::handleAppLink(const QString& link) {
    const auto own = parseDeepLink(link, api_.baseUrl());
    if (!own)
        return false;
    if (session_.isSignedIn())
        follow(*own);
    else
        pending_.insert(own->kind, own->target);
    return true;
}

void DeepLinkRouter::follow(const DeepLink& link) {
    pending_.remove(link.kind);
    const Handler handler = handlers_.value(link.kind);
    if (!handler)
        return notices_.showSnackBar(QStringLiteral("此版本还没有这个页面"));
    handler(link.target);
    keepUnlessSignedIn(link);
}

Task<> DeepLinkRouter::keepUnlessSignedIn(DeepLink link) {
    co_await session_.refreshUserInfo();
    if (!session_.isSignedIn())
        pending_.insert(link.kind, link.target);
}

void DeepLinkRouter::processPending() {
    const QMap<QString, QString> waiting = std::exchange(pending_, {});
    for (const auto& [kind, target] : waiting.asKeyValueRange())
        follow({kind, target});
}

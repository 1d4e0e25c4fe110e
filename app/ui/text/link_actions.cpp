#include "app/ui/text/link_actions.h"

#include "app/core/deep_link_router.h"
#include "app/core/notices.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QUrl>

LinkActions* LinkActions::create(QQmlEngine* engine, QJSEngine*) {
    return new LinkActions(AppContext::of(*engine));
}

bool LinkActions::canOpenExternalUrl(const QString& url) {
    const QUrl parsed(url, QUrl::StrictMode);
    const QString scheme = parsed.scheme();
    if (scheme == u"mailto")
        return !parsed.path().isEmpty();
    return (scheme == u"http" || scheme == u"https") && !parsed.host().isEmpty();
}

bool LinkActions::openExternalUrl(const QString& url) {
    return canOpenExternalUrl(url) && QDesktopServices::openUrl(QUrl(url));
}

void LinkActions::openLinkWithFeedback(const QString& link) const {
    auto& notices = context_.get<Notices>();
    const QUrl parsed(link);
    if (!parsed.isValid() && !link.isEmpty())
        notices.showErrorToast(QStringLiteral("打开链接出错: ") + parsed.errorString());
    else if (!openExternalUrl(link))
        notices.showErrorToast(QStringLiteral("无法打开链接"));
}

void LinkActions::copyLinkToClipboard(const QString& link) const {
    QGuiApplication::clipboard()->setText(link);
    context_.get<Notices>().showSuccessToast(QStringLiteral("链接已复制"));
}

void LinkActions::openLink(const QString& link) const {
    auto* router = context_.find<DeepLinkRouter>();
    if (router && router->handleAppLink(link))
        return;
    if (!openExternalUrl(link))
        context_.get<Notices>().showSnackBar(QStringLiteral("无法打开链接: ") + link, 4000);
}

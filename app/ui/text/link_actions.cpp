/*
 * Opens links in the browser or in the client, copies them, and tells the user through Notices how
 * it went. Both coroutines call the DoubleClickGuard before anything else and turn a Failure of
 * the browser into a message.
 */
#include "app/ui/text/link_actions.h"

#include "app/core/browser.h"
#include "app/core/deep_link_router.h"
#include "app/core/notices.h"
#include "app/ui/controls/double_click_guard.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QUrl>

LinkActions* LinkActions::create(QQmlEngine* engine, QJSEngine*) {
    return new LinkActions(AppContext::of(*engine));
}

// The link is taken by value, because the coroutine can outlive the caller's string.
Task<> LinkActions::openWithFeedback(QString link) {
    context_.get<DoubleClickGuard>().swallowSecondPress();
    auto& notices = context_.get<Notices>();
    const QUrl parsed(link);
    // QUrl calls an empty link invalid too; that one goes on to openInBrowser.
    if (!parsed.isValid() && !link.isEmpty()) {
        notices.showErrorToast(QStringLiteral("打开链接出错: ") + parsed.errorString());
        co_return;
    }
    try {
        co_await openInBrowser(link);
    } catch (const Failure&) {
        notices.showErrorToast(QStringLiteral("无法打开链接"));
    }
}

void LinkActions::copyLinkToClipboard(const QString& link) const {
    QGuiApplication::clipboard()->setText(link);
    context_.get<Notices>().showSuccessToast(QStringLiteral("链接已复制"));
}

Task<> LinkActions::follow(QString link) {
    context_.get<DoubleClickGuard>().swallowSecondPress();
    // A link that the router has handled must not reach the browser as well.
    if (context_.get<DeepLinkRouter>().handleAppLink(link))
        co_return;
    try {
        co_await openInBrowser(link);
    } catch (const Failure&) {
        context_.get<Notices>().showSnackBar(QStringLiteral("无法打开链接: ") + link, 4000);
    }
}

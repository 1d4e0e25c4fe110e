#include "app/core/browser.h"

#include "platform/files/files.h"

#include <QUrl>

bool canOpenInBrowser(const QString& address) {
    const QUrl url(address, QUrl::StrictMode);
    const QString scheme = url.scheme();
    if (scheme == u"mailto")
        return !url.path().isEmpty();
    return (scheme == u"http" || scheme == u"https") && !url.host().isEmpty();
}

Task<> openInBrowser(QString address) {
    if (!canOpenInBrowser(address))
        throw Failure(QStringLiteral("无法打开浏览器"));
    const Task<> opening = inBackground([text = address.toStdString()] { openWithSystem(text); });
    try {
        co_await opening;
    } catch (const std::runtime_error& error) {
        throw Failure(QString::fromUtf8(error.what()));
    }
}

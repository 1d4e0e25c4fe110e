/*
 * Gives the about page its version, contact details and rights notice, and carries out its web,
 * copy and mail actions. The contact details are read from a new Publisher at each call, so
 * nothing is kept here.
 */
#include "app/settings/pages/about_page.h"

#include "app/core/browser.h"
#include "app/core/notices.h"
#include "app/core/version.h"
#include "app/settings/pages/publisher.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QUrl>

QString AboutPage::version() { return QLatin1String(kivoraVersion); }

QString AboutPage::webSiteHost() const { return QUrl(Publisher(context()).webSite).host(); }

QString AboutPage::contactEmail() const { return Publisher(context()).contactEmail; }

QString AboutPage::rightsNotice() const { return Publisher(context()).rightsNotice; }

void AboutPage::openWebPage(const QString& path) { openPublisherPage(context(), path); }

void AboutPage::copyEmail() {
    QGuiApplication::clipboard()->setText(contactEmail());
    app<Notices>().showSnackBar(QStringLiteral("邮箱地址已复制"));
}

Task<> AboutPage::openMailProgram() {
    try {
        co_await openInBrowser(QStringLiteral("mailto:") + contactEmail());
    } catch (const Failure&) {
        // The snack bar text says that the address was copied, so the copy comes first.
        QGuiApplication::clipboard()->setText(contactEmail());
        app<Notices>().showSnackBar(QStringLiteral("无法打开邮件应用，邮箱地址已复制"));
    }
}

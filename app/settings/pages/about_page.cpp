#include "app/settings/pages/about_page.h"

#include "app/core/notices.h"
#include "app/core/version.h"
#include "app/settings/pages/maker.h"
#include "platform/files/files.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QUrl>

QString AboutPage::version() { return QLatin1String(kivoraVersion); }

QString AboutPage::webSiteHost() const { return QUrl(Maker(AppContext::of(this)).webSite).host(); }

QString AboutPage::contactEmail() const { return Maker(AppContext::of(this)).contactEmail; }

QString AboutPage::rightsNotice() const { return Maker(AppContext::of(this)).rightsNotice; }

void AboutPage::openWebPage(const QString& path) { openMakerPage(AppContext::of(this), path); }

void AboutPage::copyEmail() {
    QGuiApplication::clipboard()->setText(contactEmail());
    AppContext::of(this).get<Notices>().showSnackBar(QStringLiteral("邮箱地址已复制"));
}

Task<> AboutPage::openMailProgram() {
    const std::string link = "mailto:" + contactEmail().toStdString();
    const Task<> opening = inBackground([link] { openWithSystem(link); });
    try {
        co_await opening;
    } catch (const std::runtime_error&) {
        QGuiApplication::clipboard()->setText(contactEmail());
        AppContext::of(this).get<Notices>().showSnackBar(QStringLiteral("无法打开邮件应用，邮箱地址已复制"));
    }
}

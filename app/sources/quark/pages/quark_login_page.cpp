#include "app/sources/quark/pages/quark_login_page.h"

#include "app/core/notices.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QGuiApplication>

void QuarkLoginPage::opened() {
    qr_ = new QuarkQrSignIn(context(), this);
    connect(qr_, &QuarkQrSignIn::signedIn, this, &QuarkLoginPage::signedIn);
    web_ = new QuarkWebSignIn(context(), this);
    connect(web_, &QuarkWebSignIn::signedIn, this, &QuarkLoginPage::signedIn);
    connect(web_, &QuarkWebSignIn::failed, this, [this] { emit pastingWanted({}); });
    connect(web_, &QuarkWebSignIn::captured, this, &QuarkLoginPage::takeCaptured);
    emit changed();
    qr_->refresh();
}

void QuarkLoginPage::takeCaptured(const QString& cookie) {
    QGuiApplication::clipboard()->setText(cookie);
    app<Notices>().showSnackBar(QStringLiteral("Cookie已复制到剪贴板并填充到输入框"), 2000);
    emit pastingWanted(cookie);
}

QString QuarkLoginPage::webHost() const { return urlHost(app<QuarkDriveClient>().hosts().web); }

Task<> QuarkLoginPage::checkCookie(QString cookie) {
    if (isCheckingCookie_)
        co_return;
    if (cookie.trimmed().isEmpty()) {
        cookieProblem_ = QStringLiteral("Cookie不能为空");
        emit changed();
        co_return;
    }
    isCheckingCookie_ = true;
    cookieProblem_.clear();
    qr_->setPaused(true);
    emit changed();
    try {
        co_await app<QuarkDriveClient>().signInWithCookie(cookie);
        emit signedIn();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Cookie登录失败: ") + failure.message());
        cookieProblem_ = QStringLiteral("登录失败: ") + failure.message();
    }
    isCheckingCookie_ = false;
    qr_->setPaused(false);
    emit changed();
}

void QuarkLoginPage::showCookieHelp() {
    app<Notices>().inform({.title = QStringLiteral("如何获取Cookie"),
                           .message = QStringLiteral("1. 使用电脑浏览器打开夸克云盘网页 %1 并登录\n"
                                                     "2. 按F12打开开发者工具，切换到Network标签页\n"
                                                     "3. 刷新页面，在请求列表中找到任意一个请求\n"
                                                     "4. 点击请求，在Headers标签中找到Cookie项\n"
                                                     "5. 右键复制全部Cookie值\n"
                                                     "6. 粘贴到上方输入框即可")
                                          .arg(webHost()),
                           .confirmLabel = QStringLiteral("关闭")});
}

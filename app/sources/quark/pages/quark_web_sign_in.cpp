#include "app/sources/quark/pages/quark_web_sign_in.h"

#include "app/core/app_config_provider.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/log.h"

QuarkWebSignIn::QuarkWebSignIn(AppContext& context, QObject* parent)
    : QObject(parent)
    , context_(context)
    , watch_(context.get<Clock>(), [this] { checkCookies(); }) {}

void QuarkWebSignIn::show(const QString& status) {
    status_ = status;
    emit changed();
}

void QuarkWebSignIn::start() {
    if (!webview_)
        open();
}

Task<> QuarkWebSignIn::open() {
    webview_ = std::make_unique<VisibleWebview>();
    isLoading_ = true;
    emit changed();
    try {
        co_await doneWithin(context_.get<Clock>(), context_.get<AppConfigProvider>().ensureInitialized(), 3s);
        co_await webview_->initialize();
        webview_->setUserAgent(
            QStringLiteral("Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
                           "Chrome/123.0.0.0 Safari/537.36"));
        webview_->clearCookies();
        webview_->loadUrl(context_.get<QuarkDriveClient>().hosts().referer());
        isShown_ = true;
        watch_.every(2s);
    } catch (const Failure& failure) {
        giveUp(failure);
    }
    isLoading_ = false;
    emit changed();
}

/// Another try is free to begin.
void QuarkWebSignIn::giveUp(const Failure& failure) {
    logLine(QStringLiteral("网页登录失败: ") + failure.message());
    watch_.stop();
    isShown_ = false;
    if (webview_)
        webview_.release()->deleteLater();
    show(QStringLiteral("网页登录不可用（需要 WebView2 运行时）：") + failure.message());
    emit failed();
}

Task<QString> QuarkWebSignIn::cookies() {
    try {
        const QString found =
            co_await webview_->getCookies(context_.get<QuarkDriveClient>().hosts().referer());
        co_return found;
    } catch (const Failure& failure) {
        giveUp(failure);
    }
    co_return QString();
}

Task<> QuarkWebSignIn::checkCookies() {
    if (isChecking_)
        co_return;
    isChecking_ = true;
    const Finally done(this, [this] { isChecking_ = false; });
    const QString cookie = co_await cookies();
    if (!isShown_)
        co_return;
    if (!isSignInCookie(cookie))
        co_return show(QStringLiteral("等待登录中..."));
    if (cookie == refused_)
        co_return;
    show(QStringLiteral("已获取到登录状态！"));
    try {
        co_await context_.get<QuarkDriveClient>().signInWithCookie(cookie);
        watch_.stop();
        emit signedIn();
    } catch (const QuarkFailure& failure) {
        // What could not be checked is tried again.
        if (failure.kind() != QuarkFailure::Kind::unreachable)
            refused_ = cookie;
        show(QStringLiteral("Cookie无效: ") + failure.message());
    }
}

Task<> QuarkWebSignIn::capture() {
    show(QStringLiteral("正在获取Cookie..."));
    const QString cookie = co_await cookies();
    if (!isShown_)
        co_return;
    if (cookie.isEmpty())
        co_return show(QStringLiteral("未检测到Cookie，请先登录"));
    if (!isSignInCookie(cookie))
        co_return show(QStringLiteral("Cookie中缺少关键值，请确保已登录"));
    show(QStringLiteral("已获取Cookie并复制到剪贴板"));
    emit captured(cookie);
}

#include "app/sources/quark/pages/quark_qr_sign_in.h"

#include "app/core/app_config_provider.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/url_text.h"

namespace {

const Json& membersOf(const Json& answer) { return valueAt(valueAt(answer, "data"), "members"); }

} // namespace

QString QuarkQrSignIn::code() const {
    if (token_.isEmpty())
        return {};
    return context_.get<QuarkDriveClient>().hosts().code + QStringLiteral("/4_eMHBJ?uc_param_str=&token=") +
           token_ +
           QStringLiteral("&client_id=532&uc_biz_str=S%3Acustom%7COPT%3ASAREA%400%7COPT%3AIMMERSIVE%401%7C"
                          "OPT%3ABACK_BTN_STYLE%400");
}

void QuarkQrSignIn::show(const QString& status, const QString& problem) {
    status_ = status;
    problem_ = problem;
    emit changed();
}

Task<> QuarkQrSignIn::run(int run) {
    isLoading_ = true;
    token_.clear();
    cookies_.clear();
    show(QStringLiteral("正在获取二维码..."));
    QString failed = QStringLiteral("二维码获取失败");
    // The service may name other hosts; it is not waited for long.
    co_await doneWithin(context_.get<Clock>(), context_.get<AppConfigProvider>().ensureInitialized(), 3s);
    try {
        co_await requestCode(run);
        if (run != run_)
            co_return;
        isLoading_ = false;
        show(QStringLiteral("等待扫码"));
        const QString ticket = co_await confirmedTicket(run);
        if (ticket.isEmpty())
            co_return;
        failed = QStringLiteral("登录失败");
        show(QStringLiteral("登录成功，正在获取 Cookie..."));
        co_await finish(ticket);
        emit signedIn();
    } catch (const Failure& failure) {
        if (run != run_)
            co_return;
        isLoading_ = false;
        show(failed, failure.message());
    }
}

Task<HttpReply> QuarkQrSignIn::ask(QString url) {
    HttpRequest request{.url = url, .timeout = 15s};
    request.headers =
        quarkDesktopHeaders(context_.get<QuarkDriveClient>().hosts(), cookies_.join(QStringLiteral("; ")));
    return context_.get<HttpClient>().send(std::move(request));
}

Task<> QuarkQrSignIn::requestCode(int run) {
    const QString now = QString::number(context_.get<Clock>().now().toMSecsSinceEpoch());
    const HttpReply reply = co_await ask(
        context_.get<QuarkDriveClient>().hosts().signIn +
        QStringLiteral("/cas/ajax/getTokenForQrcodeLogin?client_id=532&v=1.2&request_id=") + now);
    const Json answer = reply.json().value_or(Json());
    const QString token = textAt(membersOf(answer), "token");
    if (textAt(answer, "message") != QLatin1String("ok") || token.isEmpty())
        throw Failure(QStringLiteral("获取二维码失败"));
    if (run != run_)
        co_return;
    token_ = token;
    cookies_ = readSetCookies(reply);
}

Task<QString> QuarkQrSignIn::confirmedTicket(int run) {
    constexpr int confirmed = 2000000;
    constexpr int ranOut = 50004002;
    auto& clock = context_.get<Clock>();
    const milliseconds issued = clock.elapsed();
    while (true) {
        co_await clock.wait(3s);
        if (run != run_)
            co_return QString();
        if (isPaused_)
            continue;
        Json answer;
        try {
            const QString query = QStringLiteral("?token=") + queryComponent(token_) +
                                  QStringLiteral("&client_id=532&v=1.2&request_id=") +
                                  QString::number(clock.now().toMSecsSinceEpoch());
            const HttpReply reply =
                co_await ask(context_.get<QuarkDriveClient>().hosts().signIn +
                             QStringLiteral("/cas/ajax/getServiceTicketByQrcodeToken") + query);
            answer = reply.json().value_or(Json());
        } catch (const Failure&) {
            // The next one may get through.
        }
        if (run != run_)
            co_return QString();
        const qint64 status = intAt(answer, "status");
        const QString ticket = textAt(membersOf(answer), "service_ticket");
        if (status == confirmed && !ticket.isEmpty())
            co_return ticket;
        if (status == ranOut || (answer.is_object() && clock.elapsed() - issued > 300s)) {
            show(QStringLiteral("二维码已过期，请刷新"));
            co_return QString();
        }
    }
}

Task<> QuarkQrSignIn::finish(QString ticket) {
    const HttpReply reply =
        co_await ask(context_.get<QuarkDriveClient>().hosts().web + QStringLiteral("/account/info?st=") +
                     queryComponent(ticket) + QStringLiteral("&lw=scan"));
    if (!flagAt(reply.json().value_or(Json()), "success"))
        throw Failure(QStringLiteral("登录票据校验失败"));
    const QString cookie = (cookies_ + readSetCookies(reply)).join(QStringLiteral("; "));
    if (!isSignInCookie(cookie))
        throw Failure(QStringLiteral("未获取到登录 Cookie"));
    co_await context_.get<QuarkDriveClient>().signInWithCookie(cookie);
}

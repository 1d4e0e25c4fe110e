#include "app/sources/netdisk/pages/pan115_login_page.h"

#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/drive_requests.h"
#include "platform/http/http_client.h"

namespace {

enum CodeStatus { cancelled = -2, expired = -1, waiting = 0, scanned = 1, confirmed = 2 };

} // namespace

void Pan115LoginPage::show(const QString& status, const QString& problem) {
    status_ = status;
    problem_ = problem;
    emit changed();
}

Task<HttpReply> Pan115LoginPage::ask(HttpRequest request) {
    return app<HttpClient>().send(std::move(request));
}

Task<Pan115LoginPage::Ticket> Pan115LoginPage::requestTicket() {
    co_await driveHostsKnown(context());
    const HttpRequest request = driveRequest(context(), DriveHosts::pan115Code, "/api/1.0/web/1.0/token");
    const HttpReply reply = co_await ask(request);
    if (reply.status != 200)
        throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    const Json& data = objectAt(answer, "data");
    const Ticket ticket{anyTextAt(data, "uid"), anyTextAt(data, "time"), anyTextAt(data, "sign"),
                        anyTextAt(data, "qrcode")};
    if (intAt(answer, "state") != 1 || ticket.uid.isEmpty() || ticket.qrcode.isEmpty())
        throw Failure(QStringLiteral("二维码接口返回异常"));
    co_return ticket;
}

Task<> Pan115LoginPage::fetchQrCode() {
    const int run = ++run_;
    ticket_ = {};
    isLoading_ = true;
    show(QStringLiteral("正在获取二维码..."));
    QString failed = QStringLiteral("二维码获取失败");
    try {
        const Ticket ticket = co_await requestTicket();
        if (run != run_)
            co_return;
        ticket_ = ticket;
        isLoading_ = false;
        show(QStringLiteral("等待扫码"));
        const int outcome = co_await pollQrStatus(run);
        if (run != run_ || outcome != confirmed)
            co_return;
        failed = QStringLiteral("登录失败");
        co_await completeQrLogin(ticket, run);
    } catch (const Failure& failure) {
        if (run != run_)
            co_return;
        isLoading_ = false;
        show(failed, failure.message());
    }
}

Task<int> Pan115LoginPage::pollQrStatus(int run) {
    const FormFields query{{"uid", ticket_.uid}, {"time", ticket_.time}, {"sign", ticket_.sign}};
    while (true) {
        co_await app<Clock>().wait(3s);
        if (run != run_)
            co_return waiting;
        Json answer;
        try {
            const HttpRequest request =
                driveRequest(context(), DriveHosts::pan115Code, "/get/status/", query);
            const HttpReply reply = co_await ask(request);
            if (reply.status == 200)
                answer = reply.json().value_or(Json());
        } catch (const Failure&) {
            // The next one may get through.
        }
        if (run != run_)
            co_return waiting;
        const int status = int(intAt(objectAt(answer, "data"), "status"));
        if (status == scanned)
            show(QStringLiteral("已扫码，请在手机上确认"));
        else if (status == expired)
            show(QStringLiteral("二维码已过期，请刷新"));
        else if (status == cancelled)
            show(QStringLiteral("已取消登录，请刷新二维码"));
        if (status == confirmed || status == expired || status == cancelled)
            co_return status;
    }
}

Task<> Pan115LoginPage::completeQrLogin(Ticket ticket, int run) {
    show(QStringLiteral("登录成功，正在获取 Cookie..."));
    HttpRequest request =
        driveRequest(context(), DriveHosts::pan115Passport, "/app/1.0/web/1.0/login/qrcode/");
    request.method = "POST";
    request.body = FormFields{{"account", ticket.uid}, {"app", "web"}};
    const HttpReply reply = co_await ask(request);
    if (run != run_)
        co_return;
    const Json answer = reply.json().value_or(Json());
    const Json& cookie = objectAt(objectAt(answer, "data"), "cookie");
    QStringList pairs;
    for (auto entry = cookie.begin(); entry != cookie.end(); ++entry)
        pairs.append(QString::fromStdString(entry.key()) + '=' + anyTextAt(cookie, entry.key().c_str()));
    if (pairs.isEmpty())
        throw Failure(QStringLiteral("未获取到 Cookie"));
    submitCookie(pairs.join("; "));
}

void Pan115LoginPage::submitCookie(const QString& text) {
    const QString cookie = normalizeDriveCookie(text);
    const bool isComplete = cookie.contains("UID=") && cookie.contains("SEID=");
    if (!isComplete)
        return show(status_, cookie.isEmpty() ? QStringLiteral("Cookie 不能为空")
                                              : QStringLiteral("Cookie 缺少 UID 或 SEID，请重新登录"));
    // No code is asked about any more.
    ++run_;
    app<DriveCredentials>().savePan115Cookie(cookie);
    emit signedIn();
}

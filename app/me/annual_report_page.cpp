#include "app/me/annual_report_page.h"

#include "app/core/auth_session.h"

void AnnualReportPage::opened() {
    const QString unreachable = QStringLiteral("网络错误，请检查网络连接");
    connect(&webview_, &WebView::loadFailed, this, [=, this] { finish(unreachable); });
    connect(&webview_, &WebView::loadingStateChanged, this, [this](WebView::LoadingState state) {
        if (state == WebView::LoadingState::NavigationCompleted)
            finish(errorText_);
    });
    connect(&webview_, &WebView::isRunningChanged, this, [this] {
        if (!webview_.isRunning())
            finish(QStringLiteral("网页已停止响应"));
    });
    load();
}

void AnnualReportPage::finish(const QString& errorText) {
    isLoading_ = false;
    errorText_ = errorText;
    emit changed();
}

Task<> AnnualReportPage::load() {
    if (isLoading_)
        co_return;
    isLoading_ = true;
    errorText_.clear();
    emit changed();
    try {
        const QString address = app<ApiClient>().absoluteUrl("/api/reports/annual");
        const HttpHeaders page{{"Accept", "text/html"}};
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(address, "GET", {}, {}, page);
        if (reply.status != 200)
            throw Failure(extractErrorDetail(reply, QString::number(reply.status)));
        co_await webview_.initialize();
        webview_.showPage(reply.text(), address);
    } catch (const Failure& failure) {
        finish(failure.message());
    }
}

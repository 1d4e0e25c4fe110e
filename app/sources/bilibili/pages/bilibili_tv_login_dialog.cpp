#include "app/sources/bilibili/pages/bilibili_tv_login_dialog.h"

#include "platform/text/amount_text.h"

namespace {

constexpr int codeLasts = 180;
constexpr qint64 codeExpired = 86038;
constexpr qint64 notScanned = 86039;
constexpr qint64 scannedOnly = 86090;

} // namespace

void BilibiliTvLoginDialog::opened() {
    timer_ = std::make_unique<Timer>(app<Clock>(), [this] { tick(); });
    if (app<BilibiliAccountStore>().canSignInByCode())
        loadQrCode();
    else
        setState(TvLoginState::error, QStringLiteral("服务没有提供扫码登录所需的应用密钥，暂时不能登录"));
}

void BilibiliTvLoginDialog::setState(TvLoginState state, const QString& problem) {
    state_ = state;
    problem_ = problem;
    emit changed();
}

QString BilibiliTvLoginDialog::message() const {
    switch (state_) {
    case TvLoginState::loading:
        return QStringLiteral("正在获取二维码...");
    case TvLoginState::pending:
        return QStringLiteral("请使用B站APP扫描二维码");
    case TvLoginState::scanned:
        return QStringLiteral("已扫描，请在手机上确认登录");
    case TvLoginState::confirmed:
        return QStringLiteral("登录成功！");
    case TvLoginState::error:
        break;
    }
    return problem_;
}

QString BilibiliTvLoginDialog::timeLeft() const {
    const bool isWaiting = state_ == TvLoginState::pending || state_ == TvLoginState::scanned;
    return isWaiting ? paddedClockText(secondsLeft_) : QString();
}

Task<> BilibiliTvLoginDialog::loadQrCode() {
    timer_->stop();
    code_ = {};
    setState(TvLoginState::loading);
    const auto code = co_await app<BilibiliAccountStore>().fetchTvLoginQrCode();
    if (!code)
        co_return setState(TvLoginState::error, QStringLiteral("获取二维码失败，请稍后再试"));
    code_ = *code;
    secondsLeft_ = codeLasts;
    setState(TvLoginState::pending);
    timer_->every(1s);
}

void BilibiliTvLoginDialog::tick() {
    if (--secondsLeft_ <= 0) {
        loadQrCode();
        return;
    }
    emit changed();
    if (!isPolling_)
        poll();
}

Task<> BilibiliTvLoginDialog::poll() {
    const QString asked = code_.authCode;
    isPolling_ = true;
    const std::optional<Json> answer = co_await app<BilibiliAccountStore>().pollTvLogin(asked);
    isPolling_ = false;
    // The code may have been replaced meanwhile.
    if (!answer || asked != code_.authCode)
        co_return;
    const qint64 code = intAt(*answer, "code", -1);
    if (code == codeExpired)
        co_await loadQrCode();
    else if (code == 0 && valueAt(*answer, "cookie_info").is_object())
        co_await finishLogin(*answer);
    else if (code == scannedOnly || (code == 0 && intAt(*answer, "status") == 1))
        setState(TvLoginState::scanned);
    else if (code == notScanned || code == 0)
        setState(TvLoginState::pending);
}

Task<> BilibiliTvLoginDialog::finishLogin(Json answer) {
    timer_->stop();
    setState(TvLoginState::confirmed);
    const bool isDone = co_await app<BilibiliAccountStore>().finishTvLogin(answer);
    if (!isDone)
        co_return setState(TvLoginState::error, QStringLiteral("登录没有完成，请刷新二维码再试一次"));
    emit signedIn();
}

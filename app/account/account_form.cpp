#include "app/account/account_form.h"

#include "app/core/auth_session.h"

namespace {
constexpr int secondsBetweenCodes = 60;
}

void AccountForm::showMessage(const TextPair& text, SnackTone::Tone tone) {
    app<Notices>().showToast(inLanguage(text), tone);
}

Task<> AccountForm::post(QString path, Json body, TextPair fallback) {
    const HttpReply reply = co_await app<ApiClient>().post(path, body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, inLanguage(fallback)));
}

Task<bool> AccountForm::sendCode(Task<> request) {
    const bool isSent = co_await whileBusy(&AccountForm::isSendingCode_, request);
    if (isSent)
        startCountdown();
    co_return isSent;
}

Task<bool> AccountForm::submit(Task<> request) { return whileBusy(&AccountForm::isSubmitting_, request); }

Task<bool> AccountForm::whileBusy(bool AccountForm::*flag, Task<> request) {
    app<Notices>().dismissComplaint();
    setFlag(flag, true);
    const Finally done(this, [this, flag] { setFlag(flag, false); });
    try {
        co_await request;
        co_return true;
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(failure.message());
    }
    co_return false;
}

void AccountForm::setFlag(bool AccountForm::*flag, bool value) {
    this->*flag = value;
    emit busyChanged();
}

void AccountForm::startCountdown() {
    countdown_ = secondsBetweenCodes;
    hasSentCode_ = true;
    emit countdownChanged();
    if (!timer_)
        timer_.emplace(app<Clock>(), [this] { countDown(); });
    timer_->every(1s);
}

void AccountForm::countDown() {
    if (--countdown_ == 0)
        timer_->stop();
    emit countdownChanged();
}

void AccountForm::forgetCode() {
    if (timer_)
        timer_->stop();
    countdown_ = 0;
    hasSentCode_ = false;
    emit countdownChanged();
}

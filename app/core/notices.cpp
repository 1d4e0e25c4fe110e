/*
 * Holds a queue of short messages whose front is the one shown, and puts yes-or-no questions to
 * the navigator as dialogs. Toasts and banners empty the queue before they enter it, while snack
 * bars line up at its end. One timer runs for the front notice and calls dismiss(), which brings
 * up the next.
 */
#include "app/core/notices.h"

namespace {

milliseconds displayTime(SnackTone::Tone tone) { return tone == SnackTone::error ? 4s : 3s; }

} // namespace

Notices::Notices(Clock& clock, Navigator& navigator)
    : navigator_(navigator)
    , timer_(clock, [this] { dismiss(); }) {}

void Notices::showToast(const QString& text, SnackTone::Tone tone) {
    replaceBy({text, tone, displayTime(tone), {}, {}});
}

void Notices::showBanner(const QString& text, SnackTone::Tone tone) {
    replaceBy({text, tone, displayTime(tone), {}, {}, true});
}

Task<bool> Notices::showToastWithAction(const QString& text, SnackTone::Tone tone,
                                        const QString& actionLabel) {
    Completer<bool> pressed;
    // Whoever has made something is offered the way there, and needs a moment to reach the button.
    const milliseconds duration = tone == SnackTone::success ? 4s : displayTime(tone);
    replaceBy({text, tone, duration, actionLabel, pressed});
    return pressed.task();
}

// A repeat is recognised by the last in line: after A and B, a second B is dropped, while a second
// A is queued again.
void Notices::showSnackBar(const QString& text, int milliseconds) {
    // A second press of the same button brings no second message.
    if (isShown() && !queue_.back().tone && queue_.back().text == text)
        return;
    queue_.push_back({text, std::nullopt, std::chrono::milliseconds(milliseconds), {}, {}});
    // Otherwise another notice is on show, and showFront() would start its time afresh.
    if (queue_.size() == 1)
        showFront();
}

void Notices::replaceBy(Notice notice) {
    // Whoever awaits the button of a dropped notice gets false here, before the queue lets go of
    // it.
    for (const Notice& dropped : queue_)
        dropped.pressed.complete(false);
    queue_.clear();
    queue_.push_back(std::move(notice));
    showFront();
}

void Notices::showFront() {
    countDown();
    emit changed();
}

void Notices::countDown() {
    // While held, a notice that replaces the shown one gets no countdown either; it starts on
    // release.
    if (isShown() && !isHeld_)
        timer_.once(queue_.front().duration);
    else
        timer_.stop();
}

void Notices::hold(bool isHeld) {
    // A call that changes nothing must not restart the time of a notice that is already counting
    // down.
    if (std::exchange(isHeld_, isHeld) != isHeld)
        countDown();
}

QVariant Notices::tone() const {
    return isShown() && queue_.front().tone ? QVariant(*queue_.front().tone) : QVariant();
}

void Notices::pressAction() {
    // The true has to go out first, since dismiss() completes the same notice with false.
    if (isShown())
        queue_.front().pressed.complete(true);
    dismiss();
}

// A plain snack bar has no tone, so it matches neither comparison and stays.
void Notices::dismissComplaint() {
    if (isShown() && (queue_.front().tone == SnackTone::error || queue_.front().tone == SnackTone::warning))
        dismiss();
}

void Notices::dismiss() {
    if (!isShown())
        return;
    queue_.front().pressed.complete(false);
    queue_.pop_front();
    if (isShown()) {
        showFront();
    } else {
        // With the queue empty this stops the timer, which still runs after a dismissal by hand.
        countDown();
        emit changed();
    }
}

Task<bool> Notices::confirm(Question question) { return openDialog(std::move(question), true); }

Task<bool> Notices::confirmDiscarding(const QString& message) {
    return confirm({.title = QStringLiteral("放弃修改？"),
                    .message = message,
                    .confirmLabel = QStringLiteral("放弃"),
                    .isDestructive = true});
}

Task<bool> Notices::confirmDeleting(const QString& title, const QString& message) {
    return confirm(
        {.title = title, .message = message, .confirmLabel = QStringLiteral("删除"), .isDestructive = true});
}

Task<bool> Notices::confirmSendingAgain() {
    return confirm({.title = QStringLiteral("再提交一次？"),
                    .message = QStringLiteral("上次提交没有收到答复，可能已经成功了。"),
                    .confirmLabel = QStringLiteral("再次提交"),
                    .isDestructive = true});
}

Task<> Notices::inform(Question news) { co_await openDialog(std::move(news), false); }

Task<bool> Notices::openDialog(Question question, bool hasCancel) {
    // An icon named in the question wins; without one a destructive question gets the warning, and
    // others get none.
    const QString warning = question.isDestructive ? QStringLiteral("warning_amber") : QString();
    const QVariantMap arguments{{"title", question.title},
                                {"message", question.message},
                                {"confirmLabel", question.confirmLabel},
                                {"cancelLabel", question.cancelLabel},
                                {"isDestructive", question.isDestructive},
                                {"hasCancel", hasCancel},
                                {"icon", question.icon.isEmpty() ? warning : question.icon}};
    const QVariant answer = co_await navigator_.open(QStringLiteral("ConfirmDialog"), arguments);
    // An invalid answer converts to false, so it counts as not confirmed.
    co_return answer.toBool();
}

#include "app/player/page/player_seeking.h"

#include "app/player/core/playback_stall_watchdog.h"
#include "platform/text/log.h"

milliseconds horizontalDragTarget(milliseconds start, milliseconds duration, double distance, double width) {
    if (width <= 0)
        return start;
    const double moved = double(duration.count()) * distance / (width / 2) * 0.2;
    return std::clamp(start + milliseconds(qint64(moved)), 0ms, std::max(duration, 0ms));
}

PlayerSeeking::PlayerSeeking(PlayerPageContext& context)
    : context_(context)
    , notifier_(context.clock)
    , back_(context.clock,
            [this](milliseconds amount) { seekBy(-amount, QStringLiteral("快退%1秒").arg(amount / 1s)); })
    , forward_(context.clock,
               [this](milliseconds amount) { seekBy(amount, QStringLiteral("快进%1秒").arg(amount / 1s)); })
    , forgetPending_(context.clock, [this] {
        pending_.reset();
        emit changed();
    }) {
    connect(&notifier_, &LocalSeekNotifier::begun, &context.host, &PlayerParameters::seekStart);
    connect(&notifier_, &LocalSeekNotifier::positionChosen, &context.host,
            [this](milliseconds target, bool settlesLater) {
                emit context_.host.positionChanged(double(target.count()));
                if (settlesLater)
                    emit context_.host.seekChosen(double(target.count()));
            });
    connect(&notifier_, &LocalSeekNotifier::settled, &context.host,
            [this](milliseconds target) { emit context_.host.seekSettled(double(target.count())); });
}

milliseconds PlayerSeeking::displayedPosition() const {
    return drag_ ? *drag_ : pending_.value_or(context_.playback().position);
}

Task<> PlayerSeeking::seekBy(milliseconds amount, QString message) {
    const PlayerCoreState& playback = context_.playback();
    // From what the bar shows: the second of two quick seeks starts where the first one leads.
    milliseconds target = std::max(displayedPosition() + amount, 0ms);
    if (playback.duration > 0ms)
        target = std::min(target, playback.duration);
    setPendingSeekTarget(target);
    emit context_.host.message(message);
    co_await go(target, true);
}

Task<> PlayerSeeking::go(milliseconds target, bool settlesLater) {
    const int seek = ++seeks_;
    isOnItsWay_ = true;
    notifier_.report(target, settlesLater);
    co_await context_.core->seek(target);
    isOnItsWay_ = seek != seeks_;
}

void PlayerSeeking::setPendingSeekTarget(milliseconds target) {
    pending_ = target;
    forgetPending_.once(1200ms);
    emit changed();
}

void PlayerSeeking::moveDrag(double position) {
    const bool starts = !drag_;
    drag_ = milliseconds(qint64(position));
    emit changed();
    if (starts)
        emit dragStarted();
}

void PlayerSeeking::onProgressSeek(double position) {
    const milliseconds target{qint64(position)};
    logLine(QStringLiteral("拖动结束，目标位置: %1").arg(durationText(target)));
    finishDrag(target);
}

bool PlayerSeeking::onHorizontalDragStart() {
    if (!context_.playback().playing)
        return false;
    dragStart_ = context_.playback().position;
    notifier_.begin();
    moveDrag(double(dragStart_->count()));
    return true;
}

void PlayerSeeking::onHorizontalDragUpdate(double distance, double width) {
    if (!dragStart_)
        return;
    const milliseconds target =
        horizontalDragTarget(*dragStart_, context_.playback().duration, distance, width);
    moveDrag(double(target.count()));
}

void PlayerSeeking::onHorizontalDragEnd() {
    if (dragStart_ && drag_)
        finishDrag(*drag_);
}

void PlayerSeeking::cancelDrag() {
    // Whoever heard that a seek began hears that it is over.
    if (dragStart_)
        notifier_.report(context_.playback().position);
    endDrag();
}

void PlayerSeeking::endDrag() {
    if (!drag_)
        return;
    drag_.reset();
    dragStart_.reset();
    emit changed();
}

Task<> PlayerSeeking::finishDrag(milliseconds target) {
    setPendingSeekTarget(target);
    endDrag();
    co_await go(target, false);
}

void PlayerSeeking::notePosition(milliseconds position) {
    if (pending_ && std::chrono::abs(position - *pending_) <= 500ms) {
        pending_.reset();
        forgetPending_.stop();
    }
    emit changed();
}

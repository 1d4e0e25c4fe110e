#include "app/room/session/pending_remote_seek.h"

#include "platform/text/log.h"

PendingRemoteSeek::PendingRemoteSeek(Clock& clock, std::function<bool()> attempt)
    : clock_(clock)
    , attempt_(std::move(attempt))
    , timer_(clock, [this] { retry(); }) {}

void PendingRemoteSeek::set(SyncTarget target, double speed) {
    target.isForced = target.isForced || (target_ && target_->isForced);
    target_ = target;
    hasGivenUp_ = false;
    setAt_ = clock_.elapsed();
    speed_ = speed;
}

void PendingRemoteSeek::clear() {
    timer_.stop();
    target_.reset();
    hasGivenUp_ = false;
    retries_ = 0;
}

void PendingRemoteSeek::scheduleRetry() {
    if (target_ && !timer_.isActive())
        timer_.every(1s);
}

std::optional<SyncTarget> PendingRemoteSeek::targetNow() const {
    if (!target_)
        return {};
    const milliseconds waited = clock_.elapsed() - setAt_;
    return SyncTarget{.position = positionAfter(target_->position, waited, speed_),
                      .isForced = target_->isForced,
                      .isJump = target_->isJump && waited < 100ms};
}

void PendingRemoteSeek::retry() {
    if (attempt_()) {
        clear();
    } else if (++retries_ >= 20) {
        logLine(QStringLiteral("⚠️ 超过最大重试次数，忽略待定的远程进度更新: %1")
                    .arg(target_ ? target_->position.count() : 0));
        const bool wasForced = target_ && target_->isForced;
        clear();
        hasGivenUp_ = wasForced;
    }
}

#include "app/room/session/remote_seeks.h"

#include "platform/text/log.h"

#include <cmath>

namespace {

constexpr int mostCatchUps = 3;
/// What a jump takes most players.
constexpr milliseconds usualSeekTime = 100ms;
constexpr milliseconds longestSeekTime = 10s;
/// Better to wait for the owner for so long than to come after him.
constexpr milliseconds spareTime = 50ms;
/// The pace makes up for less.
constexpr milliseconds longestLead = 300ms;

const char* ignoredBecause(SyncQueueAction action) {
    switch (action) {
    case SyncQueueAction::ignoreChasePaused:
        return "⛔ 追赶已熔断，忽略进度更新: ";
    case SyncQueueAction::ignoreBufferingStabilization:
        return "⏸️ 在缓冲稳定期内，忽略进度更新: ";
    case SyncQueueAction::ignoreSeekStabilization:
        return "⏸️ 在 seek 稳定期内，忽略进度更新: ";
    default:
        // What needs no seek is the rule, once a second, and no news.
        return nullptr;
    }
}

} // namespace

RemoteSeeks::RemoteSeeks(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker, RoomPlayer& player)
    : clock_(clock)
    , state_(state)
    , tracker_(tracker)
    , player_(player)
    , pending_(clock, [this] { return applyPendingRemoteSeek(); })
    , settling_(clock, [this] { settle(); }) {
    connect(&player_, &RoomPlayer::bufferingEnded, this, [this] { bufferingEndedAt_ = clock_.elapsed(); });
    connect(&player_, &RoomPlayer::ticked, this, &RemoteSeeks::resetCatchUpIfSteady);
    connect(&player_, &RoomPlayer::ticked, this, &RemoteSeeks::keepPace);
    connect(&player_, &RoomPlayer::positionReached, this, [this](milliseconds position) {
        if (isRunning())
            pace_.noteOwn(position, clock_.elapsed());
    });
    connect(&player_, &RoomPlayer::keyChanged, this, [this] {
        pace_.forgetOther();
        ++seeks_;
        isOnItsWay_ = false;
        goal_.reset();
    });
    connect(&player_, &RoomPlayer::ready, this, [this] {
        if (hasPending())
            applyPendingRemoteSeek();
    });
}

SyncMoment RemoteSeeks::moment() const {
    const milliseconds tolerance = state_.sync().syncToleranceSeconds * 1000ms;
    return {.now = clock_.elapsed(),
            .current = isOnItsWay_ && goal_ ? goal_->positionAt(clock_.elapsed())
                       : player_.isReady()  ? player_.position()
                                            : state_.player.position,
            .thresholds = syncThresholds(state_.isInVoiceCall, tolerance),
            .lastRemoteSeekAt = lastRemoteSeekAt_,
            .bufferingEndedAt = bufferingEndedAt_};
}

bool RemoteSeeks::isKnownJump(SyncTarget target) const {
    if (isOnItsWay_ && !target.isForced)
        return true;
    if (!goal_ || (!isOnItsWay_ && !target.isJump))
        return false;
    const milliseconds now = clock_.elapsed();
    // The owner says it again when he has chosen; by then he may be there, or not.
    const milliseconds slack = std::max(positionAfter(0ms, 1s, goal_->speed), unnoticeableDifference);
    return now - goal_->at < longestSeekTime &&
           std::chrono::abs(goal_->positionAt(now) - target.position) < slack;
}

void RemoteSeeks::queueRemotePosition(SyncTarget target, double speed) {
    if (player_.isLive())
        return;
    const milliseconds now = clock_.elapsed();
    const bool isWord = speed > 0 && !target.isForced;
    if (isWord)
        pace_.hearOther(target.position, speed, now);
    else
        pace_.forgetOther();
    const bool isArrival = isWord && std::exchange(isArrivalUnknown_, false);
    isArrivalUnknown_ = isArrivalUnknown_ || (target.isJump && speed > 0);
    if (isKnownJump(target)) {
        goal_ = {target.position, speed, now};
        return;
    }
    const milliseconds ahead = moment().current - target.position;
    // Where a newer jump waits, this is not the place to wait for him.
    if (isArrival && !isOnItsWay_ && !hasPending() && isRunning() && ahead > longestLead &&
        ahead < longestSeekTime) {
        waitForOwner(ahead, speed);
        return;
    }
    const SyncQueueDecision decision =
        decideSyncQueue(moment(), target, pending_.target(), chasePausedUntil_);
    if (decision.action == SyncQueueAction::accept) {
        pending_.set(target, speed);
        // After a break everything that was said meanwhile comes at once, and only the last of it is still
        // true.
        if (target.isForced)
            settle();
        else if (!settling_.isActive())
            settling_.once(200ms);
    } else if (decision.action == SyncQueueAction::ignoreDuplicatePending) {
        // He may have stopped there since.
        pending_.set(target, speed);
    } else if (const char* reason = ignoredBecause(decision.action)) {
        logLine(QStringLiteral("%1%2ms (剩余: %3秒)")
                    .arg(QString::fromUtf8(reason))
                    .arg(target.position.count())
                    .arg(decision.remaining / 1s));
    }
}

void RemoteSeeks::settle() {
    settling_.stop();
    if (hasPending() && !applyPendingRemoteSeek())
        pending_.scheduleRetry();
}

bool RemoteSeeks::applyPendingRemoteSeek() {
    // What came before it was clear that the film has no places.
    if (player_.isLive()) {
        pending_.clear();
        return true;
    }
    // A new player first hears where it belongs.
    if (tracker_.isActive() && !tracker_.hasFreshAnchor())
        return false;
    const RoomPlayerHandle* handle = player_.handle();
    const SyncPlayer player{.isReady = player_.isReady(),
                            .isBuffering = handle && handle->isBuffering() && !isOnItsWay_,
                            .hasConfirmedPicture = !handle || handle->hasConfirmedFrame()};
    const auto target = pending_.targetNow();
    // Who has paused for himself is not pulled along picture by picture; he catches up when he goes on.
    if (target && !target->isForced && player_.isReady() && !handle->isPlaying())
        return false;
    if (target && pending_.speed() > 0 && player_.endBroadcastIfOver(target->position)) {
        pending_.clear();
        return true;
    }
    const SyncApplyDecision decision = decideSyncApply(moment(), target, player);
    switch (decision.action) {
    case SyncApplyAction::seek:
        logLine(QStringLiteral("🔄 同步远程进度: %1ms (差异: %2ms, 阈值: %3ms%4)")
                    .arg(target->position.count())
                    .arg(decision.difference.count())
                    .arg(decision.threshold.count())
                    .arg(target->isForced ? QStringLiteral(", 强制") : QString()));
        executeRemoteSeek(*target, pending_.speed());
        if (!target->isForced)
            noteCatchUpSeek();
        break;
    case SyncApplyAction::alreadyInSync:
    case SyncApplyAction::nothingPending:
        break;
    default:
        return false;
    }
    pending_.clear();
    return true;
}

Task<> RemoteSeeks::executeRemoteSeek(SyncTarget target, double speed) {
    const QPointer<RoomPlayerHandle> handle = player_.handle();
    if (!handle || player_.isLive())
        co_return;
    const bool isTracked = tracker_.isActive();
    trackedSeeks_ += isTracked;
    const int mine = ++seeks_;
    isOnItsWay_ = true;
    const Finally done(this, [this, isTracked, mine, handle] {
        trackedSeeks_ -= isTracked;
        arrive(mine, handle);
    });
    // The owner's player, too, takes a moment to jump.
    goal_ = {target.position, speed, clock_.elapsed() + (target.isJump ? usualSeekTime : 0ms)};
    const auto owner = [&] { return goal_->positionAt(clock_.elapsed()); };
    try {
        for (int attempt = 1;; ++attempt) {
            const milliseconds begin = clock_.elapsed();
            lastRemoteSeekAt_ = begin;
            // Two players that jump to one place at one time arrive together. Where the owner's runs on, this
            // one goes a little further, and waits for him there.
            const bool isTogether =
                goal_->speed <= 0 || (target.isJump && attempt == 1 && seekTime_ < unnoticeableDifference);
            milliseconds place = goal_->position;
            if (!isTogether) {
                // At the end there is nothing to wait for.
                const milliseconds last = handle->duration() > 0ms ? handle->duration() - 1s : 24h;
                const milliseconds ahead = positionAfter(owner(), seekTime_ + spareTime, goal_->speed);
                place = std::min(ahead, std::max(owner(), last));
            }
            handle->hold(!isTogether);
            co_await handle->seekTo(place);
            if (mine != seeks_ || !handle || (goal_->speed > 0 && !handle->isPlaying()))
                co_return;
            seekTime_ = std::min<milliseconds>(clock_.elapsed() - begin, longestSeekTime);
            const bool isQuick = seekTime_ < unnoticeableDifference;
            const milliseconds ahead = handle->position() - owner();
            // It waits no longer than another jump would take.
            const milliseconds least = isTogether ? longestLead : 0ms;
            if (goal_->speed > 0 && ahead > least && ahead < std::max(seekTime_, unnoticeableDifference)) {
                waitForOwner(ahead, goal_->speed);
                co_return;
            }
            // Another one hits, now that its time is known. Where each takes long, two are enough.
            if (std::chrono::abs(ahead) < unnoticeableDifference || attempt == (isQuick ? 3 : 2))
                co_return;
        }
    } catch (const Failure& error) {
        logLine(QStringLiteral("跳转操作失败: ") + error.message());
    }
}

Task<> RemoteSeeks::waitForOwner(milliseconds ahead, double speed) {
    const QPointer<RoomPlayerHandle> handle = player_.handle();
    const int mine = ++seeks_;
    const Finally done(this, [this, mine, handle] { arrive(mine, handle); });
    isOnItsWay_ = true;
    handle->hold(true);
    co_await clock_.wait(milliseconds(std::llround(double(ahead.count()) / speed)));
}

void RemoteSeeks::arrive(int seek, const QPointer<RoomPlayerHandle>& handle) {
    if (seek != seeks_)
        return;
    isOnItsWay_ = false;
    if (handle)
        handle->hold(false);
}

bool RemoteSeeks::isRunning() const {
    const RoomPlayerHandle* handle = player_.handle();
    return handle && handle->isPlaying() && !handle->isBuffering();
}

void RemoteSeeks::keepPace() {
    const double pace = player_.isLive() ? 1 : pace_.next(clock_.elapsed());
    if (RoomPlayerHandle* handle = player_.handle())
        handle->setPace(isRunning() ? pace : 1);
}

void RemoteSeeks::noteCatchUpSeek() {
    lastCatchUpAt_ = clock_.elapsed();
    if (++catchUpCount_ < mostCatchUps)
        return;
    chasePausedUntil_ = clock_.elapsed() + 45s;
    catchUpCount_ = 0;
    lastCatchUpAt_.reset();
    logLine(QStringLiteral("⛔ 连续 3 次追赶都没能稳定播放，暂停追赶 45 秒"));
    if (!state_.isInBackground)
        state_.showRoomNotice(QStringLiteral("加载跟不上房主进度，已暂停自动追赶"),
                              QStringLiteral("sync_problem"));
}

void RemoteSeeks::resetCatchUpIfSteady() {
    const RoomPlayerHandle* handle = player_.handle();
    if (!lastCatchUpAt_ || !handle || handle->isBuffering() || !handle->isPlaying() ||
        clock_.elapsed() - *lastCatchUpAt_ < 5s)
        return;
    catchUpCount_ = 0;
    lastCatchUpAt_.reset();
}

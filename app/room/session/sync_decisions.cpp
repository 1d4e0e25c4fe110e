/*
 * Decides first whether a reported position is kept and later whether the player moves to it.
 * decideSyncQueue() weighs a new target against the player's place, the pending target and the
 * quiet windows; decideSyncApply() asks the windows again for the kept target and then looks at
 * the player. Nothing is stored here, so the caller keeps the pending target and the moments in
 * SyncMoment. In both gates the first check that fits gives the answer, so their order is the
 * priority of the reasons.
 */
#include "app/room/session/sync_decisions.h"

#include <cmath>

namespace {

milliseconds distance(milliseconds a, milliseconds b) { return a > b ? a - b : b - a; }

/// What is left of a window that began at `start`; 0 when it is over or never began.
milliseconds remainingOf(milliseconds window, std::optional<milliseconds> start, milliseconds now) {
    return start ? std::max(window - (now - *start), 0ms) : 0ms;
}

} // namespace

// Rounded to the nearest millisecond: 1001 ms at speed 1.5 add 1502 ms. At speed 0 the position
// stays.
milliseconds positionAfter(milliseconds position, milliseconds time, double speed) {
    return position + milliseconds(std::llround(double(time.count()) * speed));
}

SyncThresholds syncThresholds(bool inVoiceCall, milliseconds tolerance) {
    if (!inVoiceCall)
        return {3s, 2s, tolerance};
    // Ten thirds of the tolerance, so 3000 ms become 10000 ms. Multiplying first keeps the
    // whole-number division from losing the fraction.
    return {8s, 5s, tolerance * 10000 / 3000};
}

SyncQueueDecision decideSyncQueue(const SyncMoment& moment, SyncTarget target,
                                  std::optional<SyncTarget> pending,
                                  std::optional<milliseconds> chasePausedUntil) {
    using enum SyncQueueAction;
    // Asked only while nothing is pending: a target close to the player must still be able to
    // replace a pending one that leads elsewhere.
    if (!pending && distance(target.position, moment.current) < unnoticeableDifference)
        return {ignoreNearCurrent};
    // A forced target at the same position as an unforced pending one passes, because it makes the
    // kept one forced.
    if (pending && pending->position == target.position && (!target.isForced || pending->isForced))
        return {ignoreDuplicatePending};
    if (target.isForced || (pending && pending->isForced))
        return {accept};
    if (chasePausedUntil && moment.now < *chasePausedUntil)
        return {ignoreChasePaused, *chasePausedUntil - moment.now};
    // Replacing a pending target disturbs nobody yet; decideSyncApply() asks both windows again
    // before the player moves.
    if (pending)
        return {accept};
    const SyncThresholds& windows = moment.thresholds;
    if (const auto left = remainingOf(windows.seekWindow, moment.lastRemoteSeekAt, moment.now); left > 0ms)
        return {ignoreSeekStabilization, left};
    if (const auto left = remainingOf(windows.bufferingWindow, moment.bufferingEndedAt, moment.now);
        left > 0ms)
        return {ignoreBufferingStabilization, left};
    return {accept};
}

SyncApplyDecision decideSyncApply(const SyncMoment& moment, std::optional<SyncTarget> target,
                                  SyncPlayer player) {
    using enum SyncApplyAction;
    if (!target)
        return {nothingPending};
    const SyncThresholds& windows = moment.thresholds;
    if (!target->isForced && remainingOf(windows.seekWindow, moment.lastRemoteSeekAt, moment.now) > 0ms)
        return {deferSeekStabilization};
    if (!target->isForced && remainingOf(windows.bufferingWindow, moment.bufferingEndedAt, moment.now) > 0ms)
        return {deferBufferingStabilization};
    // From here on a forced target waits as well; force overrides windows and tolerance, not the
    // condition of the player.
    if (!player.isReady)
        return {deferPlayerNotReady};
    if (player.isBuffering)
        return {deferBuffering};
    if (!player.hasConfirmedPicture)
        return {deferPictureNotVerified};
    const milliseconds difference = distance(target->position, moment.current);
    // With nearEnough at 3 s, a difference of 2 s is alreadyInSync for an ordinary target and a
    // seek for a forced one.
    const bool isNear =
        difference < unnoticeableDifference || (!target->isForced && difference <= windows.nearEnough);
    return {isNear ? alreadyInSync : seek, difference, windows.nearEnough};
}

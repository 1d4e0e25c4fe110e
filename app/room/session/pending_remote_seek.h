#pragma once

#include "app/room/session/sync_decisions.h"

/// A position of the owner's that the local player could not take yet. While the owner plays, it moves on, so
/// that whenever it is taken it is where the owner is.
class PendingRemoteSeek {
public:
    /// `attempt` is true when the matter is settled.
    PendingRemoteSeek(Clock& clock, std::function<bool()> attempt);

    /// The speed is 0 while the owner does not play. A forced target stays forced when it is replaced.
    void set(SyncTarget target, double speed);
    void clear();
    /// Tries once a second, for twenty seconds at most.
    void scheduleRetry();

    /// As it was set.
    const std::optional<SyncTarget>& target() const { return target_; }
    /// Where it has got to by now.
    std::optional<SyncTarget> targetNow() const;
    double speed() const { return speed_; }
    /// The last target, a forced one, was never taken, and no other has come since.
    bool hasGivenUp() const { return hasGivenUp_; }

private:
    void retry();

    Clock& clock_;
    std::function<bool()> attempt_;
    Timer timer_;
    std::optional<SyncTarget> target_;
    milliseconds setAt_{};
    double speed_ = 0;
    int retries_ = 0;
    bool hasGivenUp_ = false;
};

#pragma once

#include "app/room/session/pending_remote_seek.h"
#include "app/room/session/room_player.h"

/// Brings the local player to the owner's position, unless that would do more harm than good: not while it
/// settles, not for a small difference, and not again and again for a line that is too slow.
class RemoteSeeks : public QObject {
    Q_OBJECT

public:
    RemoteSeeks(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker, RoomPlayer& player);

    /// Offers a position of the owner's, who goes on from there at a speed, 0 while he does not play.
    void queueRemotePosition(SyncTarget target, double speed = 0);
    /// True when there is nothing left to do.
    bool applyPendingRemoteSeek();
    bool hasPending() const { return pending_.target().has_value(); }
    void clearPending() { pending_.clear(); }

    /// Without any gate.
    Task<> executeRemoteSeek(milliseconds position, double speed = 0);
    /// One that belongs to what the tracker waits for.
    bool isTrackedSeekInFlight() const { return trackedSeeks_ > 0; }

private:
    /// Gives how far behind the owner it arrived.
    Task<milliseconds> seekToMoving(milliseconds position, double speed);
    SyncMoment moment() const;
    void noteCatchUpSeek();
    void resetCatchUpIfSteady();

    Clock& clock_;
    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomPlayer& player_;
    PendingRemoteSeek pending_;
    int seeks_ = 0;
    int trackedSeeks_ = 0;
    /// How long the last seek took: the owner goes on meanwhile.
    milliseconds seekTime_{};
    std::optional<milliseconds> lastRemoteSeekAt_;
    std::optional<milliseconds> bufferingEndedAt_;
    int catchUpCount_ = 0;
    std::optional<milliseconds> lastCatchUpAt_;
    std::optional<milliseconds> chasePausedUntil_;
};

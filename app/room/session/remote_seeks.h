#pragma once

#include "app/room/session/following_pace.h"
#include "app/room/session/pending_remote_seek.h"
#include "app/room/session/room_player.h"

/// Keeps a member's film where the owner's is.
///
/// When the owner jumps, the member's player jumps to the same place at once; while the owner plays on
/// elsewhere, it jumps a little ahead of him and waits for him there. What is still apart then goes away by
/// playing a little faster or slower (FollowingPace).
///
/// It does not jump where that would do more harm than good: not while it settles, not for a small
/// difference, and not again and again for a line that is too slow.
class RemoteSeeks : public QObject {
    Q_OBJECT

public:
    RemoteSeeks(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker, RoomPlayer& player);

    /// Offers a position of the owner's, who goes on from there at a speed, 0 while he does not play.
    void queueRemotePosition(SyncTarget target, double speed = 0);
    /// True when there is nothing left to do.
    bool applyPendingRemoteSeek();
    bool hasPending() const { return pending_.target().has_value(); }
    /// The player could not take the owner's place for so long that it has been dropped.
    bool hasGivenUp() const { return pending_.hasGivenUp(); }
    void clearPending() { pending_.clear(); }

    /// Without any gate.
    Task<> executeRemoteSeek(SyncTarget target, double speed = 0);
    /// One that belongs to what the tracker waits for.
    bool isTrackedSeekInFlight() const { return trackedSeeks_ > 0; }

private:
    SyncMoment moment() const;
    void settle();
    /// What the owner says while this film is on its way to him, or says again after a jump, asks for no
    /// other jump.
    bool isKnownJump(SyncTarget target) const;
    /// After a jump the owner's film may come later than this one.
    Task<> waitForOwner(milliseconds ahead, double speed);
    /// The film goes on, unless a newer seek has it.
    void arrive(int seek, const QPointer<RoomPlayerHandle>& handle);
    void noteCatchUpSeek();
    void resetCatchUpIfSteady();
    void keepPace();
    bool isRunning() const;

    Clock& clock_;
    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomPlayer& player_;
    PendingRemoteSeek pending_;
    Timer settling_;
    FollowingPace pace_;
    int seeks_ = 0;
    /// Jumps, or waits for the owner.
    bool isOnItsWay_ = false;
    /// Where the owner's film is, by the last jump that this one made after it and what he has said since.
    std::optional<FilmPlace> goal_;
    /// The owner has jumped, and from where his film runs on is still to be heard.
    bool isArrivalUnknown_ = false;
    int trackedSeeks_ = 0;
    /// How long the last seek took. The first one in a film takes longer than most.
    milliseconds seekTime_ = 250ms;
    std::optional<milliseconds> lastRemoteSeekAt_;
    std::optional<milliseconds> bufferingEndedAt_;
    int catchUpCount_ = 0;
    std::optional<milliseconds> lastCatchUpAt_;
    std::optional<milliseconds> chasePausedUntil_;
};

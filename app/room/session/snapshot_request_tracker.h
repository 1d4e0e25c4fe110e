#pragma once

#include "platform/clock/clock.h"

/// What a player does, as far as a room is concerned.
struct PlaybackAnchor {
    milliseconds position{};
    bool playing = true;
    double speed = 1;

    bool operator==(const PlaybackAnchor&) const = default;
};

/// A snapshot's part in a merge with what the local player did before it was built anew.
struct AnchorMerge {
    PlaybackAnchor anchor;
    /// "owner" when the owner paused.
    QString reason;

    bool operator==(const AnchorMerge&) const = default;
};

/// After a player was built anew for a quality of one's own, this brings it back to where the room is: it
/// asks the service for a snapshot, with an id of its own, until the player runs steadily at that place.
class SnapshotRequestTracker {
public:
    explicit SnapshotRequestTracker(Clock& clock)
        : clock_(clock) {}

    void start(int generation, PlaybackAnchor restore);
    void stop();
    /// The answer to an earlier request no longer counts.
    void clearRequest();

    bool isActive() const { return isActive_; }
    int generation() const { return generation_; }
    bool isOwnRequest(const QString& id) const;
    /// Whether a snapshot is news. An id that is empty stands for none.
    bool acceptsSnapshot(qint64 appliedVersion, const QString& id, qint64 version);
    /// An answered request told where the room is, a moment ago.
    bool hasFreshAnchor() const;
    /// Empty when no request is due.
    QString nextRequestId(bool isNeeded);
    /// True when the player has just been steady at the anchor for long enough; then this has stopped.
    bool checkAnchorReached(bool playing, milliseconds position, bool canRequest);
    AnchorMerge mergeAnchor(bool autoSync, bool isOwner, AnchorMerge snapshot);

    const PlaybackAnchor& restore() const { return restore_; }
    /// What the person does meanwhile changes where to go back to.
    void changeRestore(const std::function<void(PlaybackAnchor&)>& change);
    /// The player has got there by itself, which outdates no request.
    void moveRestore(milliseconds position) { restore_.position = position; }
    milliseconds restorePositionFor(milliseconds position) const;

private:
    Clock& clock_;
    bool isActive_ = false;
    int generation_ = 0;
    int requestCounter_ = 0;
    QString lastRequestId_;
    std::optional<milliseconds> lastRequestAt_;
    PlaybackAnchor restore_;
    std::optional<PlaybackAnchor> confirmed_;
    milliseconds confirmedAt_{};
    std::optional<milliseconds> inSyncSince_;
};

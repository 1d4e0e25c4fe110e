#include "app/room/session/snapshot_request_tracker.h"

#include "app/room/session/sync_decisions.h"

void SnapshotRequestTracker::start(int generation, PlaybackAnchor restore) {
    isActive_ = true;
    generation_ = generation;
    restore_ = restore;
    clearRequest();
}

void SnapshotRequestTracker::stop() {
    isActive_ = false;
    clearRequest();
}

void SnapshotRequestTracker::clearRequest() {
    lastRequestId_.clear();
    lastRequestAt_.reset();
    confirmed_.reset();
    inSyncSince_.reset();
}

bool SnapshotRequestTracker::isOwnRequest(const QString& id) const {
    return isActive_ && !id.isEmpty() && id == lastRequestId_;
}

bool SnapshotRequestTracker::acceptsSnapshot(qint64 appliedVersion, const QString& id, qint64 version) {
    const bool isOwn = isOwnRequest(id);
    if (!id.isEmpty() && !isOwn)
        return false;
    if (version == 0 || version > appliedVersion || (version == appliedVersion && isOwn))
        return true;
    if (isOwn)
        clearRequest();
    return false;
}

bool SnapshotRequestTracker::hasFreshAnchor() const {
    return isActive_ && confirmed_ && clock_.elapsed() - confirmedAt_ < 4s;
}

QString SnapshotRequestTracker::nextRequestId(bool isNeeded) {
    const milliseconds now = clock_.elapsed();
    if (!isActive_ || !isNeeded || hasFreshAnchor() || (lastRequestAt_ && now - *lastRequestAt_ < 2s))
        return {};
    confirmed_.reset();
    lastRequestAt_ = now;
    lastRequestId_ = QStringLiteral("quality-%1-%2").arg(generation_).arg(++requestCounter_);
    return lastRequestId_;
}

bool SnapshotRequestTracker::checkAnchorReached(bool playing, milliseconds position, bool canRequest) {
    const milliseconds now = clock_.elapsed();
    if (!hasFreshAnchor() || !canRequest || playing != confirmed_->playing) {
        inSyncSince_.reset();
        return false;
    }
    const milliseconds expected =
        positionAfter(confirmed_->position, now - confirmedAt_, playing ? restore_.speed : 0);
    if (std::abs((position - expected).count()) > 3000) {
        inSyncSince_.reset();
        return false;
    }
    if (!inSyncSince_)
        inSyncSince_ = now;
    if (now - *inSyncSince_ < 1s)
        return false;
    stop();
    return true;
}

AnchorMerge SnapshotRequestTracker::mergeAnchor(bool autoSync, bool isOwner, AnchorMerge snapshot) {
    const bool isOwnerDriven =
        snapshot.anchor.playing || snapshot.reason.isEmpty() || snapshot.reason == QLatin1String("owner");
    const bool keepsLocal = !isOwnerDriven || (!isOwner && !autoSync);
    const bool keepsLocalPlayback = keepsLocal || (!isOwner && !restore_.playing && snapshot.anchor.playing);
    AnchorMerge result = snapshot;
    if (keepsLocalPlayback) {
        result.anchor.position = restore_.position;
        result.anchor.playing = restore_.playing;
        result.reason = QStringLiteral("owner");
    }
    if (keepsLocal)
        result.anchor.speed = restore_.speed;
    clearRequest();
    restore_ = result.anchor;
    confirmed_ = result.anchor;
    confirmedAt_ = clock_.elapsed();
    return result;
}

void SnapshotRequestTracker::changeRestore(const std::function<void(PlaybackAnchor&)>& change) {
    if (!isActive_)
        return;
    change(restore_);
    clearRequest();
}

milliseconds SnapshotRequestTracker::restorePositionFor(milliseconds position) const {
    return isActive_ && !hasFreshAnchor() ? restore_.position : position;
}

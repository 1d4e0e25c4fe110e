#pragma once

#include "platform/clock/clock.h"

/// What to do with the position that a room's owner reports. Times are those of Clock::elapsed().

/// Where a film is that was at a position a while ago; the speed is 0 while it does not play.
milliseconds positionAfter(milliseconds position, milliseconds time, double speed);

/// Where a film was at a moment, and how it went on from there.
struct FilmPlace {
    milliseconds position{};
    /// 0 while it does not play.
    double speed = 0;
    milliseconds at{};

    milliseconds positionAt(milliseconds now) const { return positionAfter(position, now - at, speed); }
};

/// Nobody sees less.
constexpr milliseconds unnoticeableDifference = 500ms;

/// After a seek, and after waiting for data, a player is left in peace for a while. In a voice call it is
/// disturbed less, so that nobody's talk is drowned by jumping sound.
struct SyncThresholds {
    milliseconds seekWindow;
    milliseconds bufferingWindow;
    /// Closer than this is good enough.
    milliseconds nearEnough;

    bool operator==(const SyncThresholds&) const = default;
};
SyncThresholds syncThresholds(bool inVoiceCall, milliseconds tolerance);

/// What both gates look at.
struct SyncMoment {
    milliseconds now{};
    milliseconds current{}; ///< where the local player is
    SyncThresholds thresholds;
    std::optional<milliseconds> lastRemoteSeekAt;
    std::optional<milliseconds> bufferingEndedAt;
};

enum class SyncQueueAction {
    accept,
    ignoreNearCurrent,
    ignoreDuplicatePending,
    ignoreSeekStabilization,
    ignoreBufferingStabilization,
    ignoreChasePaused,
};
struct SyncQueueDecision {
    SyncQueueAction action = SyncQueueAction::accept;
    /// Of a window or a pause.
    milliseconds remaining{};

    bool operator==(const SyncQueueDecision&) const = default;
};
struct SyncTarget {
    milliseconds position{};
    /// Not to be talked out of by windows and tolerance.
    bool isForced = false;
    /// The owner has only just jumped there.
    bool isJump = false;
};
/// Whether a new position is worth keeping.
SyncQueueDecision decideSyncQueue(const SyncMoment& moment, SyncTarget target,
                                  std::optional<SyncTarget> pending,
                                  std::optional<milliseconds> chasePausedUntil);

enum class SyncApplyAction {
    seek,
    alreadyInSync,
    nothingPending,
    deferSeekStabilization,
    deferBufferingStabilization,
    deferPlayerNotReady,
    deferBuffering,
    deferPictureNotVerified,
};
struct SyncApplyDecision {
    SyncApplyAction action = SyncApplyAction::nothingPending;
    /// Of the first two.
    milliseconds difference{};
    milliseconds threshold{};

    bool operator==(const SyncApplyDecision&) const = default;
};
struct SyncPlayer {
    bool isReady = true;
    bool isBuffering = false;
    bool hasConfirmedPicture = true;
};
/// Whether the local player may move to the kept position now.
SyncApplyDecision decideSyncApply(const SyncMoment& moment, std::optional<SyncTarget> target,
                                  SyncPlayer player);

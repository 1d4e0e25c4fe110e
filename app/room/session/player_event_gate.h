#pragma once

#include "platform/clock/clock.h"

/// Stands between a player and its room. Players are built anew often; what an old one still reports, and
/// what a new one reports before it has reached its start, does not get through.
class PlayerEventGate {
public:
    PlayerEventGate(Clock& clock, std::function<void(milliseconds)> positionReached,
                    std::function<void(bool)> playingChanged)
        : clock_(clock)
        , positionReached_(std::move(positionReached))
        , playingChanged_(std::move(playingChanged)) {}

    /// For a new player; what it reports carries this number.
    int startGeneration(bool playing, milliseconds start);
    int generation() const { return generation_; }
    bool isCurrent(int generation) const { return generation != 0 && generation == generation_; }

    void onReady(int generation, bool playing, milliseconds position);
    void onPosition(int generation, milliseconds position);
    void onPlaying(int generation, bool playing);
    /// The person moved it. For a while after that, reports from before are ignored.
    void onLocalSeek(milliseconds position);

    milliseconds lastPosition() const { return lastPosition_; }
    bool lastPlaying() const { return lastPlaying_; }

private:
    void pass(milliseconds position);

    Clock& clock_;
    std::function<void(milliseconds)> positionReached_;
    std::function<void(bool)> playingChanged_;
    int generation_ = 0;
    bool isOpen_ = false;
    bool isReadyReported_ = false;
    milliseconds lastPosition_{};
    bool lastPlaying_ = true;
    std::optional<milliseconds> seekTarget_;
    milliseconds seekGuardUntil_{};
};

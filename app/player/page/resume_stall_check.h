#pragma once

#include "app/player/core/player_core_state.h"

/// After the window was away, playback may hang although it claims to play. For a while this watches whether
/// the position moves, and says where it stands when it does not.
class ResumeStallCheck {
public:
    ResumeStallCheck(Clock& clock, std::function<const PlayerCoreState&()> playback,
                     std::function<void(milliseconds)> recover)
        : playback_(std::move(playback))
        , recover_(std::move(recover))
        , tick_(clock, [this] { check(); }) {}

    void start();
    void cancel() { tick_.stop(); }

private:
    void check();

    std::function<const PlayerCoreState&()> playback_;
    std::function<void(milliseconds)> recover_;
    Timer tick_;
    milliseconds lastSeen_{};
    int ticks_ = 0;
    int stuckTicks_ = 0;
};

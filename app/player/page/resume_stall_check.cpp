#include "app/player/page/resume_stall_check.h"

void ResumeStallCheck::start() {
    lastSeen_ = playback_().position;
    ticks_ = stuckTicks_ = 0;
    tick_.every(3s);
}

void ResumeStallCheck::check() {
    if (++ticks_ > 5) {
        cancel();
        return;
    }
    const PlayerCoreState& playback = playback_();
    const milliseconds moved =
        std::chrono::abs(playback.position - std::exchange(lastSeen_, playback.position));
    if (!playback.playing) {
        stuckTicks_ = 0;
    } else if (moved > 200ms) {
        cancel();
    } else if (++stuckTicks_ == 3) {
        cancel();
        recover_(playback.position);
    }
}

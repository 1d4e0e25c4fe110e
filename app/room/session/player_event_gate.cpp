#include "app/room/session/player_event_gate.h"

#include <cmath>

int PlayerEventGate::startGeneration(bool playing, milliseconds start) {
    isOpen_ = false;
    isReadyReported_ = false;
    lastPosition_ = start;
    lastPlaying_ = playing;
    seekTarget_.reset();
    return ++generation_;
}

void PlayerEventGate::onReady(int generation, bool playing, milliseconds position) {
    if (!isCurrent(generation))
        return;
    isReadyReported_ = true;
    if (position == 0ms && lastPosition_ > 0ms) {
        // It has not reached its start yet.
        lastPlaying_ = playing;
        return;
    }
    isOpen_ = true;
    onPosition(generation, position);
    onPlaying(generation, playing);
}

void PlayerEventGate::onPosition(int generation, milliseconds position) {
    if (!isCurrent(generation))
        return;
    if (!isOpen_) {
        if (isReadyReported_ && position > 0ms)
            onReady(generation, lastPlaying_, position);
        return;
    }
    if (seekTarget_) {
        const bool isStale = std::abs((position - *seekTarget_).count()) > 500;
        if (isStale && clock_.elapsed() < seekGuardUntil_)
            return;
        seekTarget_.reset();
    }
    pass(position);
}

void PlayerEventGate::onPlaying(int generation, bool playing) {
    if (!isCurrent(generation) || !isReadyReported_)
        return;
    lastPlaying_ = playing;
    if (isOpen_)
        playingChanged_(playing);
}

void PlayerEventGate::onLocalSeek(milliseconds position) {
    seekTarget_ = position;
    seekGuardUntil_ = clock_.elapsed() + 10s;
    pass(position);
}

void PlayerEventGate::pass(milliseconds position) {
    lastPosition_ = position;
    positionReached_(position);
}

#pragma once

#include "platform/clock/clock.h"

/// Holds back the room's owner until a freshly opened media runs: a seek that comes before the first pictures
/// is lost, or makes the start slower. Each start() begins anew; it opens after real progress and a short
/// warm-up, and at the latest after 15 s.
class StablePlaybackGate {
public:
    /// The tag begins the log lines. Both functions tell about the player as it is now.
    StablePlaybackGate(Clock& clock, QString tag, std::function<bool()> isBuffering,
                       std::function<milliseconds()> position);

    void start();
    void cancel();
    bool isOpen() const { return open_; }

private:
    void check();
    void warmUp(bool started);
    void release(const QString& reason);

    Clock& clock_;
    QString tag_;
    std::function<bool()> isBuffering_;
    std::function<milliseconds()> position_;
    Timer poll_;
    Timer warmUp_;
    Timer limit_;
    milliseconds deadline_{};
    milliseconds last_{};
    milliseconds progress_{};
    QString reason_;
    bool open_ = false;
};

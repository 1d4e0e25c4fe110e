/*
 * Polls the position every 200 ms and adds up small steps forward. Once they make 300 ms, or 8 s
 * have passed without that, it waits another 1.2 s and opens. A separate limit opens it after 15 s
 * in any case, and cancel() closes it and stops all timers.
 */
#include "app/player/core/stable_playback_gate.h"

#include "platform/text/log.h"

StablePlaybackGate::StablePlaybackGate(Clock& clock, QString tag, std::function<bool()> isBuffering,
                                       std::function<milliseconds()> position)
    : clock_(clock)
    , tag_(std::move(tag))
    , isBuffering_(std::move(isBuffering))
    , position_(std::move(position))
    , poll_(clock, [this] { check(); })
    , warmUp_(clock, [this] { release(reason_); })
    , limit_(clock, [this] { release("timeout"); }) {}

void StablePlaybackGate::cancel() {
    poll_.stop();
    warmUp_.stop();
    limit_.stop();
    open_ = false;
}

void StablePlaybackGate::start() {
    cancel();
    last_ = position_();
    progress_ = 0ms;
    deadline_ = clock_.elapsed() + 8s;
    limit_.once(15s);
    poll_.every(200ms);
}

void StablePlaybackGate::check() {
    const milliseconds now = position_();
    const milliseconds step = now - last_;
    last_ = now;
    // A jump back or of a second and more is a seek, no progress.
    if (!isBuffering_() && step > 0ms && step < 1s)
        progress_ += step;
    // Two steps of 200 ms are enough; steps made while buffering do not count.
    if (progress_ >= 300ms)
        warmUp(true);
    else if (clock_.elapsed() >= deadline_)
        warmUp(false);
}

void StablePlaybackGate::warmUp(bool started) {
    // Without this the next poll would start the warm-up over again.
    poll_.stop();
    reason_ = started ? "progress" : "not_started";
    logLine(tag_ + (started ? " playback started; warming up before member sync"
                            : " playback not started; releasing member sync after warmup"));
    warmUp_.once(1200ms);
}

void StablePlaybackGate::release(const QString& reason) {
    // Has to precede the next line, since cancel() also closes the gate.
    cancel();
    open_ = true;
    logLine(QStringLiteral("%1 stable playback reached; member sync enabled (%2)").arg(tag_, reason));
}

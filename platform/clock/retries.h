#pragma once

#include "platform/async/cancel.h"
#include "platform/clock/clock.h"

/// When to try again while a line is away or a host in trouble: after 1 s, after 3 more, then every 10 s, so
/// that a line which is back is soon used:
///
///     for (Retries retries(1min);; co_await retries.pause(clock, cancel))
///         try {
///             co_return co_await fetch();
///         } catch (const LineBroken&) {
///             if (retries.areOver())
///                 throw;
///         }
class Retries {
public:
    /// For how long it waits in all: 4 s are two more attempts, 14 s three.
    explicit Retries(milliseconds patience)
        : patience_(patience) {}

    bool areOver() const { return waited_ >= patience_; }
    /// After each success there is as much patience as at first.
    void startOver() { waited_ = 0ms; }

    Task<> pause(Clock& clock) { return clock.wait(next()); }
    /// The same, but ends with Cancelled as soon as the token is cancelled.
    Task<> pause(Clock& clock, CancelToken cancel) { return clock.wait(next(), std::move(cancel)); }

private:
    milliseconds next() {
        const milliseconds pause = waited_ == 0ms ? 1s : waited_ == 1s ? 3s : 10s;
        waited_ += pause;
        return pause;
    }

    milliseconds patience_;
    milliseconds waited_{};
};

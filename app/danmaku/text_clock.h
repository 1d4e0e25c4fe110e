#pragma once

#include <chrono>
#include <cmath>
#include <mutex>

/// What time it is for flying texts. Whoever knows sets it, and the thread that draws reads on from there.
class TextClock {
public:
    void set(double now, double pace) {
        const std::scoped_lock lock(mutex_);
        now_ = now;
        pace_ = pace;
        setAt_ = std::chrono::steady_clock::now();
    }
    double now() const {
        const std::scoped_lock lock(mutex_);
        return read();
    }
    /// A film tells its place now a little sooner and now a little later. Texts that followed each time would
    /// tremble.
    bool agrees(double now, double pace) const {
        constexpr double unseen = 0.04;
        const std::scoped_lock lock(mutex_);
        return pace == pace_ && std::abs(now - read()) <= (pace > 0 ? unseen : 0);
    }

private:
    double read() const {
        const std::chrono::duration<double> since = std::chrono::steady_clock::now() - setAt_;
        return now_ + pace_ * since.count();
    }

    mutable std::mutex mutex_;
    double now_ = 0;
    double pace_ = 0;
    std::chrono::steady_clock::time_point setAt_;
};

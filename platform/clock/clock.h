#pragma once

#include "platform/async/cancel.h"
#include "platform/async/task.h"

#include <QDateTime>

#include <chrono>
#include <map>

using std::chrono::milliseconds;
using namespace std::chrono_literals;

/// The time and every timer of the client. Nothing else asks the system what time it is, so a test can
/// wind a whole client forward. Lives on the UI thread as long as the application.
class Clock : public QObject {
    Q_OBJECT

public:
    /// The time of day, as local time.
    virtual QDateTime now() const = 0;
    /// Time that only ever moves forward, from an arbitrary start, while the machine is awake.
    virtual milliseconds elapsed() const = 0;

    Task<> wait(milliseconds duration);
    /// The same, but ends with Cancelled as soon as the token is cancelled.
    Task<> wait(milliseconds duration, CancelToken cancel);

protected:
    /// Runs what is due. The kinds of clock call it when the time of nextDue() has come.
    void runDue();
    std::optional<milliseconds> nextDue() const;
    virtual void nextDueChanged() {}

private:
    friend class Timer;
    using Entries = std::multimap<milliseconds, std::function<void()>>;
    Entries::iterator add(milliseconds due, std::function<void()> action);
    void remove(Entries::iterator entry);

    Entries entries_;
};

/// Calls its function once or again and again, until it is stopped or destroyed. Owned by whoever it
/// serves.
class Timer {
public:
    Timer(Clock& clock, std::function<void()> action)
        : clock_(&clock)
        , action_(std::move(action)) {}
    ~Timer() { stop(); }
    Q_DISABLE_COPY_MOVE(Timer)

    /// Both start anew when it runs already.
    void once(milliseconds delay) { start(delay, false); }
    void every(milliseconds interval) { start(interval, true); }
    void stop();
    bool isActive() const { return entry_.has_value(); }

private:
    void start(milliseconds delay, bool again);
    void fire();

    QPointer<Clock> clock_;
    std::function<void()> action_;
    std::optional<Clock::Entries::iterator> entry_;
    milliseconds interval_{};
    bool again_ = false;
};

#ifndef Q_MOC_RUN
namespace clock_detail {
template <class T> Task<> completeAfter(Task<T> task, Completer<> completer) {
    try {
        co_await task;
    } catch (...) {
        // Whoever awaits the task itself hears of it.
    }
    completer.complete();
}
} // namespace clock_detail

/// Waits for a task, but no longer than that. True when it is done; else it goes on by itself.
template <class T> Task<bool> doneWithin(Clock& clock, Task<T> task, milliseconds limit) {
    const Completer<> enough;
    Timer timer(clock, [enough] { enough.complete(); });
    timer.once(limit);
    clock_detail::completeAfter(task, enough);
    co_await enough.task();
    co_return task.isDone();
}
#endif

/// The real time.
class SystemClock : public Clock {
    Q_OBJECT

public:
    SystemClock();
    QDateTime now() const override { return QDateTime::currentDateTime(); }
    milliseconds elapsed() const override;

private:
    void nextDueChanged() override;
    void timerEvent(QTimerEvent* event) override;

    int timer_ = 0;
};

/// The time of a test: it stands still until advance() is called.
class TestClock : public Clock {
    Q_OBJECT

public:
    explicit TestClock(QDateTime start = QDateTime(QDate(2026, 3, 6), QTime(20, 0)))
        : start_(std::move(start)) {}
    QDateTime now() const override { return start_.addMSecs(elapsed_.count()); }
    milliseconds elapsed() const override { return elapsed_; }
    /// Moves on, running each timer at its own time and letting the event loop settle after each.
    void advance(milliseconds duration);

private:
    QDateTime start_;
    milliseconds elapsed_{};
};

/*
 * Keeps all timers in entries_, sorted by due time, and runs those whose time has come.
 * SystemClock holds one Qt timer for the earliest entry, sets it anew in nextDueChanged() and
 * calls runDue() when it fires; TestClock moves its time by hand and calls runDue() itself. A
 * Timer keeps an iterator into entries_, so it must forget it as soon as the entry is erased.
 */
#include "platform/clock/clock.h"

#include <QCoreApplication>
#include <QTimerEvent>

#ifdef Q_OS_WIN
#include <qt_windows.h>
#include <realtimeapiset.h>
#endif

Task<> Clock::wait(milliseconds duration) {
    Completer<> completer;
    add(elapsed() + duration, [completer] { completer.complete(); });
    return completer.task();
}

Task<> Clock::wait(milliseconds duration, CancelToken cancel) {
    const Completer<> over;
    Timer timer(*this, [over] { over.complete(); });
    timer.once(duration);
    QObject scope;
    cancel.whenCancelled(&scope, [over] { over.cancel(); });
    co_await over.task();
}

Clock::Entries::iterator Clock::add(milliseconds due, std::function<void()> action) {
    const auto entry = entries_.emplace(due, std::move(action));
    // An entry with the same due time as the first lands behind it, so nothing changes for the
    // clock.
    if (entry == entries_.begin())
        nextDueChanged();
    return entry;
}

void Clock::remove(Entries::iterator entry) {
    const bool first = entry == entries_.begin();
    entries_.erase(entry);
    if (first)
        nextDueChanged();
}

std::optional<milliseconds> Clock::nextDue() const {
    return entries_.empty() ? std::nullopt : std::optional(entries_.begin()->first);
}

void Clock::runDue() {
    // What an action adds is due in a later turn, so a timer of 0 ms cannot hold the loop.
    const milliseconds now = elapsed();
    for (size_t most = entries_.size(); most > 0 && !entries_.empty() && entries_.begin()->first <= now;
         --most) {
        // The action is taken out and its entry erased before the call, because it may itself add
        // or remove entries.
        const auto action = std::move(entries_.begin()->second);
        entries_.erase(entries_.begin());
        guardCallback(action);
    }
    nextDueChanged();
}

void Timer::start(milliseconds delay, bool again) {
    stop();
    if (!clock_)
        return;
    interval_ = delay;
    again_ = again;
    entry_ = clock_->add(clock_->elapsed() + delay, [this] { fire(); });
}

void Timer::stop() {
    if (entry_ && clock_)
        clock_->remove(*entry_);
    entry_.reset();
}

void Timer::fire() {
    // runDue() has already erased the entry, and stop() would otherwise remove it a second time.
    entry_.reset();
    // Set anew before the action runs, so that the action can stop it. The interval counts from
    // now: a 10 s timer that fires at 10.2 s is next due at 20.2 s.
    if (again_)
        start(interval_, true);
    // The action may destroy this timer.
    const auto action = action_;
    action();
}

SystemClock::SystemClock() = default;

milliseconds SystemClock::elapsed() const {
#ifdef Q_OS_WIN
    // The steady clock of Windows goes on over a closed lid.
    ULONGLONG time = 0;
    QueryUnbiasedInterruptTimePrecise(&time);
    return std::chrono::duration_cast<milliseconds>(time * 100ns);
#else
    return std::chrono::duration_cast<milliseconds>(std::chrono::steady_clock::now().time_since_epoch());
#endif
}

void SystemClock::nextDueChanged() {
    if (timer_)
        killTimer(std::exchange(timer_, 0));
    if (const auto due = nextDue())
        timer_ = startTimer(std::max(*due - elapsed(), 0ms), Qt::PreciseTimer);
}

void SystemClock::timerEvent(QTimerEvent* event) {
    if (event->timerId() == timer_)
        runDue();
}

void TestClock::advance(milliseconds duration) {
    const auto settle = [] {
        for (int round = 0; round < 5; ++round)
            QCoreApplication::processEvents();
    };
    const milliseconds end = elapsed_ + duration;
    settle();
    while (const auto due = nextDue()) {
        if (*due > end)
            break;
        // An entry may be overdue already, and time must not run backwards for it.
        elapsed_ = std::max(elapsed_, *due);
        runDue();
        settle();
    }
    elapsed_ = end;
    settle();
}

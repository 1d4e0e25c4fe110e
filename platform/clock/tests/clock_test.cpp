/*
 * Checks timers, waits and retries on a TestClock, which moves only when a test calls advance(),
 * so minutes pass without real waiting; the last test alone uses the system's clock.
 */
#include "platform/clock/retries.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(TestClock, RunsTimersAtTheirTimes) {
    TestClock clock;
    const QDateTime start = clock.now();
    std::vector<milliseconds> ticks;
    Timer every(clock, [&] { ticks.push_back(clock.elapsed()); });
    every.every(10s);
    bool fired = false;
    std::unique_ptr<Timer> once;
    once = std::make_unique<Timer>(clock, [&] {
        fired = true;
        // The timer destroys itself from within its own action, which has to be allowed.
        once.reset();
    });
    once->once(25s);
    Task<> waiting = clock.wait(15s);

    clock.advance(14s);
    EXPECT_FALSE(waiting.isDone());
    clock.advance(17s);
    EXPECT_TRUE(waiting.isDone());
    EXPECT_TRUE(fired);
    EXPECT_EQ(ticks, (std::vector<milliseconds>{10s, 20s, 30s}));
    // 14 s and 17 s make 31 s, although the last tick came at 30 s.
    EXPECT_EQ(start.secsTo(clock.now()), 31);

    every.stop();
    // A timer still running would tick six more times in this minute, from 40 s to 90 s.
    clock.advance(1min);
    EXPECT_EQ(ticks.size(), 3u);
}

TEST(Clock, WaitsForATaskOnlySoLong) {
    TestClock clock;
    const Completer<int> work;
    const Task<bool> impatient = doneWithin(clock, work.task(), 1s);
    const Task<bool> patient = doneWithin(clock, work.task(), 5s);
    // Past the limit of the first wait but within that of the second, while the work itself goes
    // on.
    clock.advance(2s);
    EXPECT_TRUE(impatient.isDone());
    EXPECT_FALSE(waitFor(impatient));
    work.complete(1);
    EXPECT_TRUE(waitFor(patient));
}

TEST(Retries, TryAgainSoonAndEndWithWhoeverWaits) {
    TestClock clock;
    CancelSource source;
    Retries retries(14s);
    // The pauses add up to 1, 4 and 14 s, so the patience of 14 s is used up only after the third.
    for (const milliseconds pause : {1s, 3s, 10s}) {
        EXPECT_FALSE(retries.areOver());
        const Task<> over = retries.pause(clock, source.token());
        clock.advance(pause - 1ms);
        EXPECT_FALSE(over.isDone());
        clock.advance(1ms);
        EXPECT_TRUE(over.isDone());
    }
    EXPECT_TRUE(retries.areOver());
    retries.startOver();
    EXPECT_FALSE(retries.areOver());
    const Task<> forNobody = retries.pause(clock, source.token());
    source.cancel();
    EXPECT_THROW(waitFor(forNobody), Cancelled);
    // Here the token is cancelled before the wait even begins.
    EXPECT_THROW(waitFor(clock.wait(1s, source.token())), Cancelled);
}

TEST(Clock, OutlivesAnErrorOfACallback) {
    TestClock clock;
    QStringList reported;
    setUnobservedErrorHandler([&](std::exception_ptr error) { reported.append(errorText(error)); });
    Timer broken(clock, [] { throw Failure("broken"); });
    bool hasFired = false;
    Timer next(clock, [&] { hasFired = true; });
    // Both fall due within the same advance(); the error of the first must reach the handler
    // without keeping the second from firing.
    broken.once(1s);
    next.once(2s);
    clock.advance(3s);
    setUnobservedErrorHandler({});
    EXPECT_TRUE(hasFired);
    EXPECT_EQ(reported, QStringList{"broken"});
}

TEST(SystemClock, WaitsForReal) {
    SystemClock clock;
    const milliseconds start = clock.elapsed();
    waitFor(clock.wait(30ms));
    EXPECT_GE(clock.elapsed() - start, 30ms);
}

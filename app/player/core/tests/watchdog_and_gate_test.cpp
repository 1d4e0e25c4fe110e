#include "app/player/core/playback_stall_watchdog.h"
#include "app/player/core/stable_playback_gate.h"

#include <gtest/gtest.h>

namespace {

TEST(PlaybackStallWatchdog, TellsTheEndFromABrokenConnection) {
    const struct {
        milliseconds duration;
        milliseconds stop;
        bool isEnd;
    } cases[] = {
        {100s, 97500ms, true},
        {100s, 96900ms, false},
        {10min, 10min - 7s, false},
        {10min, 10min - 6s, true},
        {2h, 2h - 15s, true},
        {2h, 2h - 16s, false},
        {0s, 0s, false},
        {24h * 36500, 24h * 36500, true},
        {24h * 36501, 24h * 36501, false},
    };
    TestClock clock;
    for (const auto& [duration, stop, isEnd] : cases) {
        PlaybackStallWatchdog watchdog(clock, "MPV");
        watchdog.noteMedia("film", std::nullopt);
        watchdog.notePosition(stop);
        EXPECT_EQ(watchdog.isNaturalEnd(duration), isEnd) << duration.count() << " " << stop.count();
        EXPECT_EQ(watchdog.judgeStop(duration), isEnd ? StopVerdict::normal : StopVerdict::unexpectedStop);
    }
}

TEST(PlaybackStallWatchdog, TakesASecondStopAtTheSamePlaceForTheEnd) {
    TestClock clock;
    PlaybackStallWatchdog watchdog(clock, "MPV");
    const auto stopAt = [&](milliseconds position) {
        watchdog.notePosition(position);
        return watchdog.judgeStop(1h);
    };
    watchdog.noteMedia("film", std::nullopt);
    EXPECT_EQ(stopAt(12min), StopVerdict::unexpectedStop);
    watchdog.noteMedia("film", 12min);
    EXPECT_EQ(stopAt(12min + 2s), StopVerdict::acceptedEnd);
    EXPECT_EQ(watchdog.judgeStop(1h), StopVerdict::ignore);
    EXPECT_EQ(stopAt(20min), StopVerdict::unexpectedStop);
    watchdog.noteMedia("another film", std::nullopt);
    EXPECT_EQ(stopAt(20min), StopVerdict::unexpectedStop);
}

/// Counts what a watchdog does with a player whose reopening works or fails.
struct Recovery {
    TestClock clock;
    PlaybackStallWatchdog watchdog{clock, "MPV"};
    std::vector<milliseconds> reopenedAfter;
    std::vector<milliseconds> parkedAfter;
    bool reopens = true;

    void stall(milliseconds position) {
        watchdog.notePosition(position);
        watchdog.recover([this](milliseconds at) { return reopen(at); },
                         [this](milliseconds) {
                             parkedAfter.push_back(clock.elapsed());
                             return readyTask();
                         });
    }
    Task<> reopen(milliseconds position) {
        reopenedAfter.push_back(clock.elapsed());
        if (!reopens)
            throw Failure("refused");
        watchdog.noteMedia("film", position);
        co_return;
    }
};

TEST(PlaybackStallWatchdog, ReopensThreeTimesInTwoMinutesAndThenParks) {
    Recovery failing;
    failing.reopens = false;
    failing.stall(5min);
    EXPECT_TRUE(failing.watchdog.isRecovering());
    failing.clock.advance(1min);
    EXPECT_EQ(failing.reopenedAfter, (std::vector<milliseconds>{800ms, 2400ms, 4800ms}));
    EXPECT_EQ(failing.parkedAfter, (std::vector<milliseconds>{5100ms}));
    EXPECT_FALSE(failing.watchdog.isRecovering());

    Recovery flaky;
    flaky.watchdog.noteMedia("film", std::nullopt);
    for (const auto position : {1min, 2min, 3min, 4min}) {
        flaky.stall(position);
        flaky.clock.advance(10s);
    }
    EXPECT_EQ(flaky.reopenedAfter.size(), 3u);
    EXPECT_EQ(flaky.parkedAfter, (std::vector<milliseconds>{30300ms}));
    flaky.clock.advance(2min);
    flaky.stall(5min);
    flaky.clock.advance(10s);
    EXPECT_EQ(flaky.reopenedAfter.size(), 4u);
}

TEST(PlaybackStallWatchdog, LeavesTheNextMediaAlone) {
    Recovery recovery;
    recovery.stall(5min);
    recovery.clock.advance(500ms);
    recovery.watchdog.abandonRecovery();
    recovery.clock.advance(1min);
    EXPECT_TRUE(recovery.reopenedAfter.empty());
    EXPECT_TRUE(recovery.parkedAfter.empty());
}

TEST(StablePlaybackGate, OpensAfterRealProgressAndAWarmUp) {
    const struct {
        const char* what;
        std::function<milliseconds(milliseconds)> positionAt;
        bool buffering;
        milliseconds opens;
    } cases[] = {
        {"smooth playback", [](milliseconds now) { return now; }, false, 1600ms},
        {"a start after 2 s", [](milliseconds now) { return std::max(now - 2s, 0ms); }, false, 3600ms},
        {"no start at all", [](milliseconds) { return 0ms; }, false, 9200ms},
        {"seeks only", [](milliseconds now) { return now / 1000 * 5000; }, false, 9200ms},
        {"buffering", [](milliseconds now) { return now; }, true, 9200ms},
    };
    for (const auto& [what, positionAt, buffering, opens] : cases) {
        TestClock clock;
        StablePlaybackGate gate(
            clock, "[MPV]", [buffering = buffering] { return buffering; },
            [&clock, &positionAt = positionAt] { return positionAt(clock.elapsed()); });
        gate.start();
        clock.advance(opens - 1ms);
        EXPECT_FALSE(gate.isOpen()) << what;
        clock.advance(1ms);
        EXPECT_TRUE(gate.isOpen()) << what;
    }
}

TEST(StablePlaybackGate, BeginsAnewWithEachMedia) {
    TestClock clock;
    StablePlaybackGate gate(
        clock, "[MPV]", [] { return false; }, [&clock] { return clock.elapsed(); });
    gate.start();
    clock.advance(1s);
    gate.start();
    clock.advance(1s);
    EXPECT_FALSE(gate.isOpen());
    clock.advance(600ms);
    EXPECT_TRUE(gate.isOpen());
    gate.cancel();
    EXPECT_FALSE(gate.isOpen());
}

} // namespace

/*
 * Feeds the tracker one tick per second on a test clock and checks three results: the totals kept
 * in the preferences, the reports that reach a test service, and the result offered for showing.
 * Destroying the tracker belongs to what is tested, since that is when it saves and sends its last
 * reports. Entering again builds a new tracker from the same preferences.
 */
#include "app/room/session/watch_completion_tracker.h"

#include "app/core/user_key.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct WatchCompletion : testing::Test {
    static constexpr milliseconds duration = 100s;
    static constexpr const char* reports = "/api/watch/complete";

    TestService service;
    QTemporaryDir folder;
    CoreClient client{service.origin(), folder.path(), std::make_unique<TestClock>()};
    TestClock& clock = static_cast<TestClock&>(client.clock);
    std::unique_ptr<WatchCompletionTracker> tracker;
    int finishes = 0;

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        service.addUser("wang", "wang@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        enter();
    }
    /// The same room, for the first time or again.
    void enter() {
        // The new tracker is built, and reads the saved totals, before the assignment destroys the
        // old one. Tests that depend on those totals therefore reset the tracker first.
        tracker = std::make_unique<WatchCompletionTracker>(clock, client.session, client.preferences,
                                                           client.context.get<PendingWork>(), "520", "湖");
        QObject::connect(tracker.get(), &WatchCompletionTracker::finished, [this] { ++finishes; });
    }
    /// One report of the player for each second.
    void watch(milliseconds from, milliseconds to, WatchTick tick = {.memberCount = 2, .playing = true}) {
        tick.duration = duration;
        // Both ends are included, and the first tick after entering only starts the count: 0 s to
        // 10 s are 11 ticks but 10 counted seconds.
        for (tick.position = from; tick.position <= to; tick.position += 1s) {
            tracker->onTick(tick);
            clock.advance(1s);
        }
    }
    Json saved() {
        const QString key = userKey(client.preferences, client.session, "watch_tracker_v1_520");
        return parseJson(client.preferences.text(key).value_or(QString())).value_or(Json());
    }
    // Ends the tracker so that it writes its totals; the test has to enter again before it sends
    // more ticks.
    qint64 played() {
        tracker.reset();
        return intAt(objectAt(saved(), "played"), "0");
    }
};

TEST_F(WatchCompletion, CountsWhatWasReallyWatched) {
    watch(0s, 10s);
    clock.advance(1h);
    watch(11s, 11s, {.playing = false});
    watch(12s, 12s, {.playing = true, .speed = 8});
    clock.advance(1min);
    watch(13s, 13s, {.playing = true});
    // Ten seconds at normal speed, one second at speed 8 counted as 5, and a gap of 61 seconds
    // counted as 2. The ticks after the first ten seconds name no company, so the time together
    // stays at 10 s.
    EXPECT_EQ(played(), 10'000 + 5 * 1000 + 2000)
        << "no pause, no leap of the clock, and no more than five times";
    EXPECT_EQ(intAt(objectAt(saved(), "together"), "0"), 10'000);
}

TEST_F(WatchCompletion, AFilmIsFinishedOnceADay) {
    watch(95s, 95s);
    EXPECT_FALSE(tracker->hasPendingResult()) << "who only looks at the end has not watched it";
    // The film lasts 100 s, so position 90 s and 60 s of playing are needed. At position 90 s the
    // count is 61, because the second before the first tick is included.
    watch(30s, 92s);
    ASSERT_TRUE(tracker->hasPendingResult());
    EXPECT_EQ(finishes, 0);
    ASSERT_TRUE(waitUntil([&] { return service.requestCount(reports) == 1; }));
    watch(95s, 95s);
    EXPECT_EQ(finishes, 1) << "the end is near";
    const auto result = tracker->takePendingResult();
    EXPECT_EQ(result->playedSeconds, 61) << "when it was judged";
    EXPECT_TRUE(result->withCompany);
    EXPECT_FALSE(tracker->takePendingResult());

    tracker->setVideoName("海");
    tracker.reset();
    // The second report comes from the destructor, which sends a finished episode again with its
    // full time. It keeps the name used in the first one, so the archive still has a single
    // record.
    ASSERT_TRUE(waitUntil([&] { return service.requestCount(reports) == 2; })) << "with all that was watched";
    const HttpReply archive = waitFor(client.session.sendAuthorized("/api/watch/stats"));
    EXPECT_EQ(archive.json().value_or(Json())["records"].size(), 1) << "also when the room has a new name";
    enter();
    watch(0s, 99s);
    EXPECT_FALSE(tracker->hasPendingResult());
    // Nothing had been noted as the film so far. A first name is simply added, and the episode
    // stays finished.
    watch(0s, 92s, {.memberCount = 2, .playing = true, .film = "lake"});
    EXPECT_FALSE(tracker->hasPendingResult()) << "it only has a name now";
    tracker.reset();
    enter();
    // Now the noted film differs, so the count starts at zero and the episode can be finished a
    // second time on the same day.
    watch(0s, 92s, {.memberCount = 2, .playing = true, .film = "city"});
    EXPECT_EQ(tracker->takePendingResult()->playedSeconds, 90) << "another film in its place";

    tracker.reset();
    waitFor(client.session.login("wang", "secret1"));
    enter();
    EXPECT_TRUE(saved().is_null()) << "another person";
    tracker.reset();
    waitFor(client.session.login("li", "secret1"));
    clock.advance(24h);
    enter();
    EXPECT_TRUE(saved().is_null()) << "another day";
}

TEST_F(WatchCompletion, FiveMinutesOfAFilmAreWorthAReport) {
    // 299 s are one short of five minutes and send nothing. They are saved, though, and one more
    // second after entering again makes the 300 s. No tick has a duration, so the episode cannot
    // be judged finished.
    for (const auto& [watched, expected] : {std::pair(299s, 0), std::pair(1s, 1)}) {
        for (int second = 0; second <= watched.count(); ++second) {
            tracker->onTick({.playing = true});
            clock.advance(1s);
        }
        tracker.reset();
        // The result is not checked, because in the first round this is expected to run out of
        // time.
        waitUntil([&] { return service.requestCount(reports) > 0; }, 1000);
        EXPECT_EQ(service.requestCount(reports), expected);
        enter();
    }
}

} // namespace

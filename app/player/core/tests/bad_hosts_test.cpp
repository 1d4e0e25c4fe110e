/*
 * Plays films from a host that cuts, withholds or refuses data, and checks that the player takes
 * this for a wait or a failure and not for the film's end. A test sets the host's fields, opens a
 * film, waits for a state and then changes those fields while the player runs. The completions
 * counter tells a real end from a break. Host and player are made afresh for each core, so that
 * counts start from nothing.
 */
#include "app/player/core/tests/test_player.h"

#include <gtest/gtest.h>

namespace {

/// Its films break off in the middle, which looks like their end.
struct BreakingHost : MediaHost {
    BreakingHost() {
        streams = true;
        // Half of the size in bytes, so that the cut stays in the middle whatever film is served.
        cutAfter = QFileInfo(testMediaFolder() + "/film.mp4").size() / 2;
    }
    // Undoes both settings of the constructor, so that the next request finds a whole film. It
    // leaves refuses alone, which a test has to clear itself.
    void mend() {
        streams = false;
        cutAfter.reset();
    }
};

/// Plays on until the film breaks off, and tells where.
milliseconds placeOfBreak(TestPlayer& player) {
    // Eight seconds of film pass in one, which shortens the wait. The rate stays set after the
    // return.
    player.core->setRate(8);
    // The bound of 5 s keeps the buffering at the start from being taken for the break.
    EXPECT_TRUE(waitUntil([&] { return player.state().buffering && player.state().position > 5s; }));
    return player.state().position;
}

TEST(Playback, GoesOnWhereTheConnectionBroke) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        BreakingHost host;
        TestPlayer player(kind);
        player.open(host.address("film.mp4"));
        const milliseconds broke = placeOfBreak(player);
        host.mend();
        EXPECT_TRUE(player.soon([&] { return player.state().position > broke + 2s; }));
        // Reconnecting must not fall back to the usual rate.
        EXPECT_EQ(player.state().rate, 8);
        EXPECT_TRUE(waitUntil([&] { return player.state().completed; }));
        // A break counted as an end would make this 2.
        EXPECT_EQ(player.completions, 1);
    }
}

TEST(Playback, WaitsWhereItBrokeAndPlaysOnWhenAsked) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        BreakingHost host;
        TestPlayer player(kind);
        player.open(host.address("film.mp4"));
        const milliseconds broke = placeOfBreak(player);
        host.refuses = true;
        // Taken after the break was seen, so that requests made while the film still played do not
        // count.
        const size_t before = host.requests.size();
        EXPECT_TRUE(player.soon([&] { return !player.state().buffering && !player.state().playing; }));
        // The player asks three more times and then gives up: with 4 requests before, there are 7
        // now.
        EXPECT_EQ(host.requests.size(), before + 3);
        EXPECT_EQ(player.state().position, broke);
        // The second attempt shows that a failed one leaves the player able to ask again from the
        // same place.
        for (int tooSoon = 0; tooSoon < 2; ++tooSoon)
            EXPECT_THROW(waitFor(player.core->play()), Failure);
        EXPECT_EQ(player.state().position, broke);
        host.refuses = false;
        host.mend();
        waitFor(player.core->play());
        EXPECT_TRUE(waitUntil([&] { return player.state().position > broke + 1s; }));
    }
}

TEST(Playback, ABrokenConnectionIsAWaitThatFollowsThePerson) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        BreakingHost host;
        TestPlayer player(kind);
        player.open(host.address("film.mp4"));
        EXPECT_TRUE(player.reaches(100ms));
        // Connected once the film plays, so that the list holds no entry from the start.
        QList<bool> playing;
        QObject::connect(player.core.get(), &BasePlayerCore::playingStream,
                         [&](bool isPlaying) { playing << isPlaying; });
        placeOfBreak(player);
        EXPECT_TRUE(player.state().playing);
        EXPECT_TRUE(playing.isEmpty());
        host.mend();
        waitFor(player.core->pause());
        // The task is kept and not awaited here, because the position has to show the wanted place
        // before its data has come.
        const Task<> sought = player.core->seek(2s);
        EXPECT_EQ(player.state().position, 2s);
        EXPECT_TRUE(player.soon([&] { return !player.state().buffering; }));
        waitFor(sought);
        // The one entry comes from pause(). Neither the break nor the seek may add another.
        EXPECT_EQ(playing, QList<bool>{false});
        EXPECT_NEAR(double(player.state().position.count()), 2000, 150);
        waitFor(player.core->play());
        EXPECT_TRUE(player.reaches(2500ms));
    }
}

TEST(Playback, AnotherPlaceInAFilmWhoseLinkHasRunOutIsNotItsEnd) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        MediaHost host;
        host.holdsAfter = 1'000'000;
        TestPlayer player(kind);
        player.open(host.address("long.mp4"));
        EXPECT_TRUE(player.reaches(300ms));
        host.refuses = true;
        const Task<> sought = player.core->seek(5min);
        EXPECT_TRUE(player.soon([&] { return !player.state().buffering && !player.state().playing; }));
        // The wanted place is kept, not the 300 ms played before, so that play() can go on from
        // it.
        EXPECT_EQ(player.state().position, 5min);
        EXPECT_EQ(player.completions, 0);
        host.refuses = false;
        host.holdsAfter.reset();
        waitFor(player.core->play());
        EXPECT_TRUE(player.reaches(5min + 1s));
    }
}

TEST(Playback, AFilmThatCannotBeReadHasFailed) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        MediaHost host;
        host.streams = true;
        TestPlayer player(kind);
        QString error;
        QObject::connect(player.core.get(), &BasePlayerCore::failed,
                         [&](const QString& text) { error = text; });
        // The failure may come as an exception from open() or later through the failed signal.
        // Both end in error, so that one wait covers them.
        try {
            player.open(host.address("late.mp4"));
        } catch (const Failure& failure) {
            error = failure.message();
        }
        EXPECT_TRUE(player.soon([&] { return !error.isEmpty(); }));
        EXPECT_FALSE(player.state().buffering);
        EXPECT_FALSE(player.state().playing);
        EXPECT_EQ(player.completions, 0);
    }
}

TEST(Playback, AHostThatSendsFilmsOnlyFromTheirBeginningIsReadFromTheWantedPlace) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        MediaHost host;
        host.streams = true;
        TestPlayer player(kind);
        player.open(host.address("film.mp4"), 12s);
        EXPECT_TRUE(player.reaches(12200ms));
        waitFor(player.core->seek(15s));
        EXPECT_TRUE(player.reaches(15200ms));
        // Backwards this time: reading on from beyond 15 s would not lead to 3 s.
        waitFor(player.core->seek(3s));
        EXPECT_TRUE(player.reaches(3200ms));
        EXPECT_TRUE(player.state().playing);
        // The film lasts about 20 s, so its end is near.
        waitFor(player.core->seek(19s));
        EXPECT_TRUE(waitUntil([&] { return player.completions == 1; }));
        waitFor(player.core->play());
        EXPECT_TRUE(player.reaches(300ms));
        EXPECT_EQ(player.completions, 1);
    }
}

TEST(Playback, AFilmThatEndsBeforeItsStartBeginsAtItsBeginning) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        TestPlayer player(kind);
        player.open(testMediaFolder() + "/film.mp4", 90s);
        EXPECT_TRUE(player.reaches(700ms));
        // A start of 90 s lies beyond the film's 20 s, but must not count as having reached the
        // end.
        EXPECT_EQ(player.completions, 0);
        waitFor(player.core->seek(19s));
        EXPECT_TRUE(waitUntil([&] { return player.completions == 1; }));
    }
}

TEST(Playback, AnEndBeforeAnythingWasSeenIsAFailure) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        MediaHost host;
        // Matches part5.ts to part9.ts. With parts of 2 s, the start at 12 s falls into part6.ts,
        // which is missing.
        host.missing.setPattern("part[5-9].ts");
        TestPlayer player(kind);
        QString error;
        QObject::connect(player.core.get(), &BasePlayerCore::failed,
                         [&](const QString& text) { error = text; });
        try {
            player.open(host.address("film.m3u8"), 12s);
        } catch (const Failure& failure) {
            error = failure.message();
        }
        EXPECT_TRUE(player.soon([&] { return !error.isEmpty(); }));
        EXPECT_EQ(player.state().position, 12s);
        EXPECT_EQ(player.completions, 0);
    }
}

} // namespace

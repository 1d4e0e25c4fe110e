/*
 * Runs whole players against local hosts and files and checks what shows from outside: position,
 * playing, buffering, ends and failures. A test starts an operation, waits for its task or for a
 * state, and reads the state afterwards, because changes may come later than the call that causes
 * them. Lists that a test writes go into testMediaFolder(), from which the hosts serve them, so
 * they must be closed before a player asks. Tests of live streams move player.clock forward
 * instead of waiting for real minutes.
 */
#include "app/player/core/media_request.h"
#include "app/player/core/tests/test_player.h"
#include "service/test_service.h"

#include <gtest/gtest.h>

namespace {

TEST(Playback, PlaysAndSeeksFromAHostThatChecksHeaders) {
    // Commas and semicolons inside the values would tear them apart if the headers were joined
    // into one list without escaping. The names differ in case, and one header has no value.
    const QMap<QString, QString> headers{
        {"user-agent", "Browser/1"},        {"Referer", "https://site.example/a,b"},
        {"Cookie", "id=1, 2; token=x"},     {"authorization", "Basic Zm9v"},
        {"Origin", "https://site.example"}, {"X-Empty", ""}};
    for (const PlayerCore kind : allCores) {
        for (const char* file : {"film.mp4", "film.m3u8", "film.ts", "song.m4a"}) {
            SCOPED_TRACE(QStringLiteral("core %1, %2").arg(int(kind)).arg(file).toStdString());
            MediaHost host;
            // The host demands each header that has a value. Names are lowered because case does
            // not matter in them.
            for (auto header = headers.begin(); header != headers.end(); ++header)
                if (!header.value().isEmpty())
                    host.wanted[header.key().toLower()] = header.value();
            TestPlayer player(kind);
            player.open(host.address(file), 5s, headers);
            EXPECT_TRUE(player.reaches(5200ms));
            EXPECT_TRUE(player.state().playing);
            EXPECT_NEAR(double(player.state().duration.count()), 20000, 300);
            // A song may report no height at all, which counts as 0 here.
            EXPECT_EQ(player.state().videoHeight.value_or(0), QString(file) == "song.m4a" ? 0 : 180);
            waitFor(player.core->seek(12s));
            // Once the seek is done the position must already be the new one, without a moment at
            // the old place.
            EXPECT_GE(player.state().position, 12s);
            EXPECT_LT(player.state().position, 12500ms);
            EXPECT_FALSE(player.state().buffering);
            EXPECT_TRUE(player.reaches(12200ms));
            // What was never read.
            waitFor(player.core->seek(0s));
            EXPECT_TRUE(player.reaches(200ms));

            // The next host, whose address comes from a phone, hears nothing of all this.
            MediaHost next;
            player.open("HTTP" + next.address(file).mid(4), 0s);
            EXPECT_TRUE(player.reaches(200ms));
            // Nor may the start of 5 s given to the film before be used again.
            EXPECT_LT(player.state().position, 1s);
            for (const MediaHost::Request& request : next.requests)
                for (const char* secret : {"cookie", "authorization", "origin", "referer"})
                    EXPECT_FALSE(request.headers.contains(secret)) << secret;
        }
    }
}

TEST(Playback, ARedirectTellsTheNextHostNothingAboutThePerson) {
    for (const char* file : {"film.mp4", "film.m3u8"}) {
        MediaHost next;
        MediaHost host;
        // The address without a file name, so that the wanted file can be looked for on the next
        // host.
        host.movedTo = next.address({});
        TestPlayer player;
        player.open(host.address(file), {}, {{"Cookie", "id=1"}, {"Authorization", "Basic Zm9vOmJhcg=="}});
        EXPECT_TRUE(player.reaches(200ms));
        // Shows that the headers were sent at all. Otherwise their absence on the next host would
        // prove nothing.
        EXPECT_EQ(host.requests.front().headers["cookie"], "id=1");
        EXPECT_EQ(host.requests.front().headers["authorization"], "Basic Zm9vOmJhcg==");
        for (const MediaHost::Request& request : next.requests)
            EXPECT_FALSE(request.headers.contains("cookie") || request.headers.contains("authorization"));
    }
}

TEST(Playback, AnAddressOfAStrangerLeadsToNothingButFilms) {
    MediaHost host;
    const QString film = testMediaFolder() + "/film.mp4";
    QFile list(testMediaFolder() + "/list.m3u");
    ASSERT_TRUE(list.open(QIODevice::WriteOnly));
    // The film exists and can be played, so a failure comes from the way that leads to it.
    list.write("file://" + film.toUtf8() + "\n");
    list.close();
    TestPlayer player;
    // The first four begin with schemes of the player library that are no plain media addresses.
    // The last is an ordinary address whose list points to a local file.
    for (const QString& address :
         {QStringLiteral("av://lavfi:testsrc"), "edl://" + film, QStringLiteral("fdclose://99"),
          QStringLiteral("memory://#EXTM3U"), host.address("list.m3u")})
        EXPECT_THROW(player.open(address), Failure) << address.toStdString();
    // The film itself is allowed here, so the failure shows that the address of the sound is
    // checked too.
    const Task<> withSound = player.core->open({.url = film, .audioUrl = "av://lavfi:sine"});
    EXPECT_THROW(waitFor(withSound), Failure);
    EXPECT_FALSE(player.state().buffering);
    // The same player must still be usable after the refusals, and a plain local path is allowed.
    player.open(film);
    EXPECT_TRUE(player.reaches(200ms));

    // Line breaks end a header, so a name or value containing them could smuggle in further
    // headers or a second request.
    const MediaRequest request =
        mediaRequest({.url = "http://a.org/",
                      .headers = {{"X: 1\r\n\r\nGET /reboot HTTP/1.1\r\nHost", "router"},
                                  {"X-Good", "1\r\n2"},
                                  {"host", "b.org"}}});
    // The name with line breaks and the host header are dropped. The value 1\r\n2 loses its line
    // break and becomes 12.
    EXPECT_EQ(request.fields, QStringList{"X-Good: 12"});
}

TEST(Playback, EndsOnceAndBeginsAnew) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        TestPlayer player(kind);
        // Leaves about one second of the film, so the end comes soon.
        player.open(testMediaFolder() + "/film.mp4", 19s);
        EXPECT_TRUE(waitUntil([&] { return player.state().completed; }));
        // Waited for separately, as completed may be reported before playing ends.
        EXPECT_TRUE(waitUntil([&] { return !player.state().playing; }));
        EXPECT_EQ(player.completions, 1);
        waitFor(player.core->play());
        EXPECT_TRUE(player.reaches(300ms));
        // Playing again has to clear the mark of the end, or the next end could not be told from
        // this one.
        EXPECT_FALSE(player.state().completed);
        // What was stopped goes on from there.
        waitFor(player.core->seek(5s));
        waitFor(player.core->stop());
        EXPECT_FALSE(player.state().playing);
        EXPECT_GE(player.state().position, 5s);
        // Who comes back sees it as it was.
        waitFor(player.core->showAgain());
        // The media is loaded again but must not start: buffering ends while playing stays false.
        EXPECT_TRUE(waitUntil([&] { return !player.state().buffering; }));
        EXPECT_FALSE(player.state().playing);
        EXPECT_NEAR(double(player.state().position.count()), 5000, 300);
        waitFor(player.core->play());
        EXPECT_TRUE(player.reaches(5300ms));
        // Beyond the end is the end, not a broken connection.
        waitFor(player.core->seek(1min));
        // The second end adds one to the first. A place beyond the end must neither be refused nor
        // retried.
        EXPECT_TRUE(waitUntil([&] { return player.completions == 2; }));
    }
}

TEST(Playback, SignsInAsTheHostAsks) {
    for (const char* way : {"Basic", "Digest"})
        for (const char* file : {"film.mp4", "film.m3u8"}) {
            SCOPED_TRACE(QStringLiteral("%1 %2").arg(way, file).toStdString());
            MediaHost host;
            host.signIn = way;
            TestPlayer player;
            // The password holds a colon, a space and an at sign, which also separate parts of
            // addresses and of Basic credentials. Only the first colon parts name and password
            // there.
            waitFor(player.core->open(
                {.url = host.address(file), .signIn = HttpSignIn{"li", "a:b @"}, .start = 5s}));
            EXPECT_TRUE(player.reaches(5200ms));
            // The first request has to go without credentials. For Digest they could not even be
            // computed before the host has sent its challenge.
            EXPECT_FALSE(host.requests.front().headers.contains("authorization")) << "nobody had asked";
        }
}

TEST(Playback, AListOfTheWebPlaysNoFilesOfThisMachine) {
    const QString folder = testMediaFolder();
    QFile list(folder + "/thief.m3u8");
    ASSERT_TRUE(list.open(QIODevice::WriteOnly));
    // The named part exists and the list is complete, so nothing but its place on this machine
    // stands against playing it.
    list.write("#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXTINF:2,\nfile://" + folder.toUtf8() +
               "/part0.ts\n#EXT-X-ENDLIST\n");
    list.close();
    MediaHost host;
    TestPlayer player;
    EXPECT_THROW(player.open(host.address("thief.m3u8")), Failure);
    // The same list opened as a local file does play, which shows that the refusal above depends
    // on where a list comes from.
    player.open(list.fileName());
    EXPECT_TRUE(player.reaches(200ms));
}

TEST(Playback, KnowsThePositionBetweenReports) {
    // Real time is needed here, because the test compares the film's progress with the clock.
    SystemClock clock;
    testMediaFolder();
    const auto core = createPlayerCore(PlayerCore::mediaKit, clock);
    waitFor(core->open({testMediaFolder() + "/film.mp4"}));
    waitFor(core->setRate(2));
    EXPECT_TRUE(waitUntil([&] { return core->state().position > 1s; }));
    // The film has a picture every 100 ms, so that reports are far apart.
    milliseconds last = core->positionNow();
    for (int i = 0; i < 20; ++i) {
        const milliseconds asked = clock.elapsed();
        EXPECT_TRUE(waitUntil([&] { return clock.elapsed() >= asked + 10ms; }));
        const milliseconds now = core->positionNow();
        // At rate 2, 10 ms of the clock are 20 ms of film. A position that moved only with the
        // reports would stand still or leap by 100 ms, and a leap is 80 ms off, more than the 60
        // allowed.
        EXPECT_NEAR(double((now - last).count()), 2.0 * double((clock.elapsed() - asked).count()), 60);
        last = now;
    }
    waitFor(core->pause());
    EXPECT_TRUE(waitUntil([&] { return !core->state().playing; }));
    const milliseconds paused = core->positionNow();
    // While paused nothing may be added to the last reported position.
    EXPECT_EQ(paused, core->state().position);

    // Takes the position at the first signal after the pause and keeps it when more signals
    // follow. Being empty means that no signal has come yet.
    std::optional<milliseconds> resumed;
    QObject::connect(core.get(), &BasePlayerCore::playingStream, core.get(),
                     [&] { resumed = resumed.value_or(core->positionNow()); });
    // Lets 700 ms pass in the pause. If they counted as film, rate 2 would put the position 1400
    // ms ahead on resuming, far beyond the 200 ms allowed below.
    EXPECT_FALSE(waitUntil([&] { return resumed.has_value(); }, 700));
    waitFor(core->play());
    ASSERT_TRUE(waitUntil([&] { return resumed.has_value(); }));
    EXPECT_LT(*resumed - paused, 200ms) << "a pause is no time of the film's";
}

TEST(Playback, StandsStillWhileItIsHeldAndKnowsWhatThePersonWantsMeanwhile) {
    for (const PlayerCore kind : allCores) {
        SCOPED_TRACE(int(kind));
        TestPlayer player(kind);
        player.open(player.folder + "/film.mp4");
        ASSERT_TRUE(player.reaches(200ms));
        player.core->hold(true);
        // A seek is carried out during a hold, but the film must not run on from the new place.
        waitFor(player.core->seek(5s));
        EXPECT_FALSE(waitUntil([&] { return player.state().position > 5200ms; }, 500));
        // A hold shows as buffering and leaves playing as the person wanted it.
        EXPECT_TRUE(player.state().playing && player.state().buffering) << "nobody paused";
        player.core->hold(false);
        EXPECT_TRUE(player.reaches(5500ms));
        EXPECT_FALSE(player.state().buffering);

        player.core->hold(true);
        // A pause during a hold has to be remembered, so that releasing the hold does not start
        // the film.
        waitFor(player.core->pause());
        EXPECT_TRUE(waitUntil([&] { return !player.state().playing; }));
        player.core->hold(false);
        EXPECT_FALSE(waitUntil([&] { return player.state().playing; }, 300));
        player.core->hold(true);
        // The reverse case: play() during a hold takes effect when the hold is released.
        waitFor(player.core->play());
        player.core->hold(false);
        EXPECT_TRUE(player.reaches(6500ms) && player.state().playing);

        player.core->hold(true);
        // Gives the hold time to take effect, so that releasing it really has to start the film
        // again.
        runFor(100);
        player.core->hold(false);
        // Comes right after the release, whose resuming must not override the pause.
        waitFor(player.core->pause());
        EXPECT_TRUE(waitUntil([&] { return !player.state().playing; }, 1000)) << "paused at once";
    }
}

TEST(Playback, ReportsWaitingForData) {
    MediaHost host;
    TestPlayer player;
    player.open(host.address("film.mp4"));
    EXPECT_TRUE(player.reaches(200ms));
    EXPECT_FALSE(player.state().buffering);
    MediaHost slow;
    slow.stalls = true;
    // Not awaited yet, because the host sends nothing until stalls is cleared below.
    const Task<> opening = player.core->open({slow.address("film.mp4")});
    // The request proves that the new film is being asked for, so the buffering belongs to it and
    // not to the first one.
    EXPECT_TRUE(waitUntil([&] { return !slow.requests.empty() && player.state().buffering; }));
    slow.stalls = false;
    waitFor(opening);
    EXPECT_TRUE(player.reaches(200ms));
    EXPECT_FALSE(player.state().buffering);
}

TEST(Playback, SaysWhyAMediaDoesNotOpen) {
    MediaHost host;
    for (const PlayerCore kind : allCores) {
        TestPlayer player(kind);
        EXPECT_THROW(player.open(host.address("missing.mp4")), Failure);
        EXPECT_THROW(player.open(testMediaFolder() + "/lock"), Failure);
        EXPECT_FALSE(player.state().buffering);
        // The second open() overtakes this one. Its task then ends with Cancelled and not with
        // Failure, so that a caller can tell being replaced from a media that does not open.
        const Task<> first = player.core->open({host.address("film.mp4")});
        player.open(host.address("song.m4a"));
        EXPECT_THROW(waitFor(first), Cancelled);
        EXPECT_TRUE(player.reaches(200ms));
        waitFor(player.core->dispose());
        // After dispose() the two ways of opening differ: reopenAt() answers false, while open()
        // throws Cancelled.
        EXPECT_FALSE(waitFor(player.core->reopenAt(0s)));
        EXPECT_THROW(player.open(host.address("film.mp4")), Cancelled);
    }
}

TEST(Playback, ALiveStreamShowsWhatIsOnNow) {
    TestService service;
    for (const PlayerCore kind : {PlayerCore::mediaKit, PlayerCore::fvp}) {
        SCOPED_TRACE(int(kind));
        TestPlayer player(kind);
        // The start of 5 minutes has no meaning in a live stream. The position counts from the
        // moment of joining.
        player.open(service.origin() + "/live/520", 5min);
        EXPECT_TRUE(player.state().isLive);
        EXPECT_TRUE(player.reaches(1s)) << "from now on, wherever somebody was";
        // A seek is accepted but leads nowhere: the position simply goes on to 2 s.
        waitFor(player.core->seek(1min));
        EXPECT_TRUE(player.reaches(2s));
        EXPECT_EQ(player.state().duration, 0ms);
        const milliseconds paused = player.state().position;
        waitFor(player.core->pause());
        // After a pause of this length play() opens the stream anew, so the position starts again
        // below the one at the pause.
        player.clock.advance(11s);
        waitFor(player.core->play());
        EXPECT_LT(player.state().position, paused) << "opened anew";
    }
    TestPlayer player;
    QString problem;
    QObject::connect(player.core.get(), &BasePlayerCore::failed,
                     [&](const QString& text) { problem = text; });
    player.open(service.origin() + "/live/520");
    // A short gap shows as buffering and then passes by itself, without a failure.
    service.send("POST", "/live/pause?seconds=7");
    EXPECT_TRUE(waitUntil([&] { return player.state().buffering; }));
    EXPECT_TRUE(player.soon([&] { return !player.state().buffering; }));
    EXPECT_TRUE(player.reaches(1s));
    // This gap outlasts the player's patience and has to be reported.
    service.send("POST", "/live/pause?seconds=600");
    EXPECT_TRUE(player.soon([&] { return !problem.isEmpty(); }));
    EXPECT_EQ(problem, "直播已结束或中断");
    // The end of a broadcast is reported as a failure and must not count as a film seen to its
    // end.
    EXPECT_EQ(player.completions, 0);
}

TEST(Playback, ABroadcastInSegmentsEndsOnceAndIsNoFilmAfterwards) {
    // Such a list lets one go back to its beginning.
    const auto writeList = [](bool isOver) {
        // Lists five parts of 2 s, 10 s in all. Without the closing line a player has to expect
        // further parts, and with it the list looks like that of a finished film.
        QFile list(testMediaFolder() + "/broadcast.m3u8");
        ASSERT_TRUE(list.open(QIODevice::WriteOnly));
        list.write("#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXT-X-PLAYLIST-TYPE:EVENT\n");
        for (int part = 0; part < 5; ++part)
            list.write("#EXTINF:2,\npart" + QByteArray::number(part) + ".ts\n");
        list.write(isOver ? "#EXT-X-ENDLIST\n" : "");
    };
    for (const PlayerCore kind : {PlayerCore::mediaKit, PlayerCore::fvp}) {
        SCOPED_TRACE(int(kind));
        writeList(false);
        MediaHost host;
        TestPlayer player(kind);
        int failures = 0;
        QObject::connect(player.core.get(), &BasePlayerCore::failed, [&](const QString& text) {
            EXPECT_EQ(text, "直播已结束或中断");
            ++failures;
        });
        // Set before opening, so that the 10 s are played through quickly.
        player.core->setRate(8);
        player.open(host.address("broadcast.m3u8"), 5min);
        EXPECT_TRUE(player.state().isLive);
        EXPECT_TRUE(waitUntil([&] { return player.state().position > 3s; }));
        // Nothing more comes.
        EXPECT_TRUE(waitUntil([&] { return player.state().buffering; }));
        // Waiting for 50 s brings no failure yet, and the minute that follows is spent in a pause
        // and must not be added to it.
        player.clock.advance(50s);
        waitFor(player.core->pause());
        player.clock.advance(1min);
        EXPECT_EQ(failures, 0) << "who pauses does not wait";
        // Waiting begins again with play(), and if nothing comes it ends in the first failure.
        waitFor(player.core->play());
        EXPECT_TRUE(player.soon([&] { return failures == 1; }));
        EXPECT_FALSE(player.state().playing || player.state().buffering);

        // Asking again after the failure opens the list anew. It is still unfinished, so it plays
        // as a live stream.
        waitFor(player.core->play());
        EXPECT_TRUE(waitUntil([&] { return player.state().playing && !player.state().buffering; }));
        // The closing line now says that nothing more will come, which the running player has to
        // report as the second failure.
        writeList(true);
        EXPECT_TRUE(player.soon([&] { return failures == 2; }));
        waitFor(player.core->play());
        // The broadcast is known to be over, so the failure is there as soon as play() has
        // finished.
        EXPECT_EQ(failures, 3);
        player.open(host.address("broadcast.m3u8"));
        EXPECT_EQ(failures, 4);
        // Read by itself the list is now a film of 10 s. The player remembers that it was live and
        // gives it no duration.
        EXPECT_TRUE(player.state().isLive);
        EXPECT_EQ(player.state().duration, 0ms);
        EXPECT_EQ(player.completions, 0);
        player.open(host.address("film.m3u8"));
        // What was remembered belongs to the broadcast and must not mark another address as live.
        EXPECT_FALSE(player.state().isLive);
        EXPECT_TRUE(player.reaches(200ms));
    }
}

TEST(Playback, AFilmWhoseListsCouldNotBeReadIsNoBroadcast) {
    QFile master(testMediaFolder() + "/master.m3u8");
    ASSERT_TRUE(master.open(QIODevice::WriteOnly));
    // One list alone would fail to open.
    master.write("#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=2\nlater.m3u8\n"
                 "#EXT-X-STREAM-INF:BANDWIDTH=1\nnever.m3u8\n");
    master.close();
    for (const PlayerCore kind : {PlayerCore::mediaKit, PlayerCore::fvp}) {
        SCOPED_TRACE(int(kind));
        const QString list = testMediaFolder() + "/later.m3u8";
        // Removes the copy made in the round before. It would let the first open() succeed, and
        // QFile::copy() does not overwrite a file.
        QFile::remove(list);
        MediaHost host;
        TestPlayer player(kind);
        // Neither of the two lists exists yet, so nothing tells whether this is a film or a
        // broadcast.
        EXPECT_THROW(player.open(host.address("master.m3u8")), Failure);
        ASSERT_TRUE(QFile::copy(testMediaFolder() + "/film.m3u8", list));
        // The same address now has one readable list, which ends like a film's. The failed attempt
        // must not have marked it as live, and never.m3u8 stays missing, so one list has to be
        // enough.
        player.open(host.address("master.m3u8"));
        EXPECT_FALSE(player.state().isLive);
        EXPECT_TRUE(player.reaches(200ms));
    }
}

} // namespace

/*
 * Runs the owner and a member of one room as complete clients against a local service, and checks
 * that what one of them does reaches the other. A test acts through the page, picture or player of
 * one viewer, then polls the other viewer's player, room state or pages until the expected state
 * shows or the wait runs out. The fixture makes the room and brings both viewers in beforehand, so
 * a test body starts with two ready players. Where real clients would not produce the wanted order
 * of events, a test emits frames by hand, joins as a bare guest under the owner's account, or
 * sends requests straight to the service. The screening test at the end does without the fixture
 * and has a service and a single guest of its own.
 */
#include "app/chat/room_chat.h"
#include "app/danmaku/room_bullet_layer.h"
#include "app/room/panels/room_bot.h"
#include "app/room/session/room_socket.h"
#include "tests/support/room_guest.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QTest>

/// Two whole clients in one room of the local service, with real players.

namespace {

/// What the settings tolerate; how much better it is tells the bench, on a machine that has nothing else to
/// do.
constexpr milliseconds inStep = 3s;

// Members are built in this order and destroyed in the reverse one. The viewers take the service
// in their constructors, so it has to stand above them, and it outlives them at the end.
struct RoomTest : testing::Test {
    TestService service{{"--demo"}};
    QString code;
    Viewer owner{service, "demo"};
    Viewer member{service, "xiaoyu"};

    // The owner goes in first and is waited for before the member follows. A failed ASSERT here
    // keeps the test body from running, so the bodies need not check again that both players are
    // ready.
    void SetUp() override {
        code = makeRoom(service, owner);
        owner.enter(code);
        ASSERT_TRUE(waitUntil([&] { return owner.isReady(); }));
        member.enter(code);
        ASSERT_TRUE(waitUntil([&] { return member.isReady(); }));
    }
};

/// The threads of this program that play a film.
int playingThreads() {
    // Linux lists each thread of a process as a directory under /proc/self/task, with the thread's
    // name in its comm file. The count covers the players of both viewers, since they live in the
    // same process.
    int count = 0;
    for (const QString& thread : QDir("/proc/self/task").entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        QFile name("/proc/self/task/" + thread + "/comm");
        // A thread may end between the listing and this line. Its file then fails to open, and the
        // && makes it count as 0 instead of reading from a closed file.
        count += name.open(QIODevice::ReadOnly) && name.readAll().startsWith("mpv");
    }
    return count;
}

// Searches depth first along the visual children, beginning with the item itself, and returns the
// first match, or null if there is none. The start item must not be null.
QQuickItem* itemNamed(const char* name, QQuickItem* around) {
    if (around->objectName() == name)
        return around;
    for (QQuickItem* child : around->childItems())
        if (QQuickItem* found = itemNamed(name, child))
            return found;
    return nullptr;
}

} // namespace

// Takes one pair of viewers through pause, seek, speed, episode, quality, leaving and a changed
// playlist. The steps build on each other: episode 1 chosen in the middle is what makes the
// shorter list at the end interesting.
TEST_F(RoomTest, TheMemberSeesWhatTheOwnerDoes) {
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < inStep; }));
    EXPECT_FALSE(member.room().canSteer());

    waitFor(owner.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }));
    // The argument is in milliseconds, so 20'000 is the 20s compared below. The film is paused at
    // this point, which is why a tolerance of 500ms will do instead of inStep.
    owner.picture()->seeking()->onProgressSeek(20'000);
    EXPECT_TRUE(waitUntil([&] { return std::chrono::abs(member.player()->position() - 20s) < 500ms; }));
    owner.picture()->setSpeed(1.5);
    // Looks at the room state and not at the player, because the film stands still and its speed
    // could not be seen from the position.
    EXPECT_TRUE(waitUntil([&] { return member.room().player.speed == 1.5; }));
    waitFor(owner.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }));

    // A member who pauses for himself is left alone, and catches up when he goes on.
    waitFor(member.picture()->setPlaying(false));
    const milliseconds paused = member.player()->position();
    // Twice inStep is well beyond the distance at which the two count as together, so a member who
    // was still being pulled along would have been moved by now. At speed 1.5 the owner needs
    // about four seconds of real time for it.
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) > 6s; }));
    EXPECT_LT(std::chrono::abs(member.player()->position() - paused), 500ms);
    waitFor(member.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < inStep; }));

    // Episodes count from zero, so this is the second one, whose address ends in "?2".
    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1 && member.isReady(); }));
    EXPECT_TRUE(member.page()->player()->parameters()["videoUrl"].toString().endsWith("?2"));
    EXPECT_EQ(member.picture()->speed(), 1.5) << "the speed goes along to the next episode";

    member.page()->selectQuality("high");
    EXPECT_TRUE(waitUntil([&] {
        return member.page()->player()->parameters()["videoUrl"].toString().endsWith("quality=high") &&
               member.isReady() && apart(owner, member) < inStep;
    }));
    // Quality is each viewer's own choice: the member's address has changed, the owner's must not
    // have.
    EXPECT_FALSE(owner.page()->player()->parameters()["videoUrl"].toString().contains("quality"));

    owner.leave();
    EXPECT_TRUE(waitUntil([&] { return member.room().canSteer(); }));
    EXPECT_TRUE(member.player()->isPlaying()) << "nobody paused";
    // The page goes some time after leave(), and entering again has to wait for that. The result
    // is dropped because the checks that follow would show a failure.
    waitUntil([&] { return !owner.page(); });
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && !member.room().canSteer(); }));
    // The member still plays at 1.5 from before. The owner comes back at normal speed, and the
    // member has to take that over.
    EXPECT_TRUE(waitUntil([&] { return member.room().player.speed == 1; })) << "the room remembers 1.5";
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < inStep; }));

    // One episode less in the list does not move the film that plays.
    const milliseconds watched = owner.player()->position();
    auto& membersPages = member.context().get<Navigator>();
    // A copy, taken while the room page is still on top. The page is gone by the time these
    // arguments are needed to open the room again.
    const QVariantMap before = membersPages.top()->arguments();
    // Unsent text and the mini window belong to the member's visit. Both are set here so that it
    // can be seen below whether they survive leaving the room and joining again.
    member.page()->chat()->draft()->edit("等等我", 3, 3);
    const auto& window = member.context().get<DesktopWindow>();
    member.picture()->toggleMiniWindow();
    EXPECT_TRUE(waitUntil([&] { return window.isMini(); }));
    // Puts a page above the room, so that leaving has to clear more than the room page itself.
    member.page()->actions()->openMembersPage();
    owner.page()->actions()->openPlaylistEditor();
    // Closing the editor with a value hands it over as the edited list. mid(1) drops the first of
    // two episodes, so the one that plays moves from index 1 to index 0.
    owner.context().get<Navigator>().top()->close(owner.room().episodes().mid(1));
    EXPECT_TRUE(waitUntil([&] { return owner.room().episodes().size() == 1 && owner.isReady(); }));
    EXPECT_EQ(owner.room().episodeIndex(), 0);
    EXPECT_EQ(textAt(owner.room().room, "video_name"), "湖上");
    // A player that had begun anew would stand before the place noted above, even though index and
    // name were right.
    EXPECT_GE(owner.player()->position(), watched);
    EXPECT_TRUE(waitUntil([&] { return !membersPages.top(); }))
        << "to join again, a member leaves the room with what is open over it";
    EXPECT_TRUE(waitUntil([&] { return !member.page() && !window.isMini(); }));
    membersPages.show("RoomPage", before);
    ASSERT_TRUE(waitUntil([&] { return member.page() && member.page()->isOpen(); }));
    EXPECT_EQ(member.page()->chat()->draft()->text(), "等等我");
    // The mini window was closed along with the room, as checked above, so it has to come back by
    // itself on the second visit.
    EXPECT_TRUE(waitUntil([&] { return window.isMini(); }));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodes().size() == 1; }))
        << "the room has changed since";
}

// Twelve quick jumps have to be thinned out on their way to the room, yet the first and the last
// must not get lost, and the chat gets its line only after the run.
TEST_F(RoomTest, ARunOfArrowKeysReachesTheOthersAtOnceAndIsSaidOnce) {
    int seeks = 0, reports = 0;
    QList<int> seeksBeforeLine;
    // Listens on the member's channel, so what counts is what reaches the others, not what the
    // owner's client means to send.
    QObject::connect(member.page()->channel(), &RoomChannel::received, member.page(),
                     [&](const Json& message) {
                         const QString operation = textAt(message, "op");
                         seeks += operation == "seek";
                         // Counts the progress reports since the last seek: each seek sets it back
                         // to 0, and operations other than progress leave it as it is. After seek,
                         // progress, progress it stands at 2.
                         reports = operation == "seek" ? 0 : reports + (operation == "progress");
                         if (isProgressLine(textAt(valueAt(message, "message"), "content")))
                             seeksBeforeLine << seeks;
                     });
    // A key that is held.
    QElapsedTimer time;
    time.start();
    // Twelve presses of 10s with 30 ms between them take at least 360 ms, and more on a slow
    // machine, which is why the time is measured and not assumed.
    for (int press = 0; press < 12; ++press) {
        owner.picture()->seeking()->seekBy(10s, {});
        runFor(30);
    }
    const qint64 held = time.elapsed();
    ASSERT_TRUE(waitUntil([&] { return !seeksBeforeLine.isEmpty(); }));
    EXPECT_GE(seeksBeforeLine[0], 3) << "the first at once, some on the way, and the last place";
    // Allows one more seek for each full 200 ms that the key was held. With 360 ms that makes 3 +
    // 1 = 4, with 1000 ms it makes 3 + 5 = 8; twelve seeks for a short run would fail.
    EXPECT_LE(seeksBeforeLine[0], 3 + held / 200);
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 1s; }));
    // By the film's own time, which stands still while a busy machine looks for the place.
    const milliseconds place = owner.player()->position();
    // Ends at the second report or after six seconds of film, whichever comes first. The result is
    // dropped because the next line decides which of the two it was.
    waitUntil([&] { return reports > 1 || owner.player()->position() > place + 6s; });
    EXPECT_GT(reports, 1);
}

// The tablet signs in with the owner's account, so the room has the same person in it twice. Each
// of his machines must follow the other, and the member must follow both.
TEST_F(RoomTest, TheOwnersSecondMachineGoesAlongAndSteersToo) {
    // Moves the room well away from the beginning, so that a tablet which merely started its film
    // at zero would not pass as being with the owner.
    owner.picture()->seeking()->onProgressSeek(60'000);
    ASSERT_TRUE(waitUntil([&] { return apart(owner, member) < inStep; }));
    Viewer tablet{service, "demo"};
    tablet.enter(code);
    ASSERT_TRUE(waitUntil([&] { return tablet.isReady() && apart(owner, tablet) < 1s; }));
    owner.picture()->seeking()->onProgressSeek(20'000);
    // Until the jump arrives, owner and tablet may both still be near 60s and so less than 1s
    // apart. The bound of 40s rules out that this old state passes.
    EXPECT_TRUE(waitUntil([&] { return tablet.player()->position() < 40s && apart(owner, tablet) < 1s; }));

    waitFor(tablet.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !owner.player()->isPlaying() && !member.player()->isPlaying(); }));
    EXPECT_LT(apart(owner, tablet), 1s);
    waitFor(owner.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return tablet.player()->isPlaying() && member.player()->isPlaying(); }));

    waitFor(tablet.picture()->jumpToEpisode(1));
    for (const Viewer* other : {&owner, &member})
        EXPECT_TRUE(waitUntil([&] { return other->room().episodeIndex() == 1 && other->isReady(); }));
    // Leaves time for a late echo of the switch to come back to the tablet. The episode chosen
    // there must still hold after it.
    runFor(1500);
    EXPECT_EQ(tablet.room().episodeIndex(), 1);
    EXPECT_LT(apart(owner, tablet), inStep);
}

// A message of the owner's other machine, sent before his pause but arriving after it, would put
// him at 150s while the member stays where the pause was. The two must end up together at the
// place of the pause.
TEST_F(RoomTest, AnOldWordOfTheOwnersOtherMachineDoesNotOutlastANewerOne) {
    // The cast gives access to frameReceived, which is emitted below as if the service had sent
    // the frame.
    auto* const line = static_cast<RoomSocket*>(owner.page()->channel());
    const Json state{{"playing", true}, {"position", 150'000}};
    const Json older{
        {"type", "playback_state"}, {"op", "seek"}, {"from_other_device", true}, {"state", state}};
    // The room has been told of the pause by then, and has not answered yet.
    QObject::connect(owner.page()->player(), &RoomPlayer::playingChanged, line, [&](bool isPlaying) {
        // Reacts to the pause alone. The bound of 100s keeps the frame from being sent again once
        // it has taken the owner to 150s and the player stops there.
        if (!isPlaying && owner.player()->position() < 100s)
            emit line->frameReceived(jsonText(older));
    });
    waitFor(owner.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }));
    // The old message needs time to take effect. Checked at once, the owner might still be under
    // 100s simply because nothing had happened yet.
    runFor(1500);
    EXPECT_TRUE(
        waitUntil([&] { return owner.player()->position() < 100s && apart(owner, member) < inStep; }));
}

// The import goes to the service directly, so neither client has chosen the episode: both have to
// learn the list and the index from the room.
TEST_F(RoomTest, EverybodyOpensTheEpisodeThatAnImportNames) {
    // Puts a name and password into the address. The query tells three episodes apart that are
    // otherwise one and the same file.
    const auto url = [&](const QString& film) {
        return QString(service.origin() + "/media/film.mp4?" + film).replace("://", "://li:secret@");
    };
    const QJsonArray series{QJsonObject{{"url", url("a")}}, QJsonObject{{"url", url("b")}},
                            QJsonObject{{"url", url("c")}}};
    const auto areAllAt = [&](int episode) {
        // The index alone would not prove that the imported list is in use, so the address of each
        // player is compared as well: episode 2 has to end in "?c", as 'a' + 2 is 'c'.
        return std::ranges::all_of(std::array{&owner, &member}, [&](const Viewer* person) {
            return person->room().episodeIndex() == episode && person->isReady() &&
                   person->player()->isPlaying() &&
                   person->player()->source().url.endsWith("?" + QString(QChar('a' + episode)));
        });
    };
    // Starts from index 1, so that both imports below name a different episode from the one
    // before: 1, then 0, then 2.
    waitFor(owner.picture()->jumpToEpisode(1));
    ASSERT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1 && member.isReady(); }));
    // From the owner's second machine: another series, and then another episode of the same one.
    for (const int episode : {0, 2}) {
        // With both paused beforehand, the playing that areAllAt asks for must have been started
        // by the import and cannot be left over.
        waitFor(owner.picture()->setPlaying(false));
        ASSERT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }));
        const QJsonObject body{{"video_urls", series}, {"current_episode", episode}, {"base_url", ""}};
        service.send("PUT", "/rooms/" + code + "/import", body,
                     owner.context().get<ApiClient>().accessToken());
        EXPECT_TRUE(waitUntil([&] { return areAllAt(episode); })) << episode;
        // Reaching the episode is not enough. A late message could still take somebody back, so
        // the same condition is checked again after a while.
        runFor(1500);
        EXPECT_TRUE(areAllAt(episode)) << episode;
    }
    member.page()->actions()->openCastDialog();
    // The address handed to the cast dialog has to keep the name and password, which is why it is
    // compared with the whole of url("c").
    EXPECT_EQ(member.context().get<Navigator>().top()->arguments()["playingUrl"], url("c"))
        << "a television has to sign in, too";

    // Other services do not say which one it is, but their records do.
    owner.leave();
    ASSERT_TRUE(waitUntil([&] { return member.room().canSteer(); }));
    waitFor(member.picture()->jumpToEpisode(0));
    const Json others =
        Json::array({{{"url", "http://a/1"}}, {{"url", "http://a/2"}}, {{"url", "http://a/3"}}});
    // Hands the member a new list that names no episode, in place of a service that leaves it out.
    emit static_cast<RoomSocket*>(member.page()->channel())
        ->frameReceived(jsonText({{"type", "room_update"}, {"video_urls", others}}));
    // Right after the frame the member is still at 0, his own choice. The 2 that follows cannot
    // come from the frame; it is the current_episode of the last import.
    EXPECT_EQ(member.room().episodeIndex(), 0);
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 2; }));
}

// A switch made under the owner's account reaches the member but not the owner. He must notice
// that he is alone and follow, but a choice he makes himself afterwards must not be undone in the
// same way.
TEST_F(RoomTest, AnOwnerWhoIsAloneWithAnEpisodeGoesWhereTheRoomIs) {
    // A bare connection under the owner's account, without page or player, so it can send single
    // messages and does not react to anything by itself.
    RoomGuest otherMachine{service, owner, code};
    ASSERT_TRUE(waitUntil([&] { return otherMachine.isThere(); }));
    // It is heard by everybody but him, as when two of his words cross.
    otherMachine.send({{"type", "switch_episode"}, {"episode_index", 1}});
    ASSERT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1; }));
    EXPECT_TRUE(waitUntil([&] {
        return owner.room().episodeIndex() == 1 && owner.isReady() && member.isReady() &&
               apart(owner, member) < inStep;
    }));
    waitFor(owner.picture()->jumpToEpisode(0));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 0 && owner.isReady(); }));
    // Long enough for the rule that took him to episode 1 to act again, if it wrongly took his own
    // jump for being left behind.
    runFor(4500);
    EXPECT_EQ(owner.room().episodeIndex(), 0) << "what he chooses himself counts";
}

// The owner's film has an address of its own here, unlike the room's. Changing the episode and
// coming back to a paused room must nevertheless start the film for both.
TEST_F(RoomTest, AnOwnerWithAQualityOfHisOwnTakesTheOthersAlong) {
    const auto areBothPlaying = [&](int episode) {
        return owner.isReady() && owner.player()->isPlaying() && member.isReady() &&
               member.player()->isPlaying() && member.room().episodeIndex() == episode &&
               owner.player()->source().url.endsWith("quality=high") && apart(owner, member) < inStep;
    };
    // Called before each step that should start the film. Without it, areBothPlaying could be
    // satisfied by a film that had never stopped.
    const auto pause = [&] {
        waitFor(owner.picture()->setPlaying(false));
        return waitUntil([&] { return !member.player()->isPlaying(); });
    };
    owner.page()->selectQuality("high");
    ASSERT_TRUE(waitUntil([&] { return areBothPlaying(0); }));
    ASSERT_TRUE(pause());
    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] { return areBothPlaying(1); }));
    ASSERT_TRUE(pause());
    owner.leave();
    // Waits for both sides of his leaving: the room has let the member steer, and the owner's old
    // page is gone, before he enters again.
    ASSERT_TRUE(waitUntil([&] { return member.room().canSteer() && !owner.page(); }));
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return areBothPlaying(1); }));
}

// Subtitles added by hand belong to the episode they were added to. They have to survive another
// quality, another player and a visit to another episode, and so does the choice to show none.
TEST_F(RoomTest, AddedSubtitlesStayAndSoDoesThePlayerWhoseDecoderChanges) {
    QTemporaryDir folder;
    for (const char* name : {"one.srt", "two.srt"}) {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        // A single cue that covers the first five minutes, with the file's name as its text.
        file.write("1\n00:00:00,000 --> 00:05:00,000\n" + QByteArray(name) + "\n");
    }
    // A negative selection means that no added file is shown and gives an empty string, so
    // shows({}) waits for a ready player without one.
    const auto shown = [&] {
        const PlayerSubtitles& subtitles = *member.picture()->subtitleFiles();
        return subtitles.selected() < 0 ? QString() : subtitles.entries()[size_t(subtitles.selected())].title;
    };
    const auto shows = [&](const QString& title) {
        return waitUntil([&] { return member.isReady() && shown() == title; });
    };
    const auto seeEpisode = [&](int episode) {
        waitFor(owner.picture()->jumpToEpisode(episode));
        // A failed ASSERT leaves this lambda only; the test goes on after the call.
        ASSERT_TRUE(waitUntil([&] { return member.room().episodeIndex() == episode && member.isReady(); }));
    };
    // The file added last takes over, so one.srt is the one shown from here on.
    for (const char* name : {"two.srt", "one.srt"}) {
        member.picture()->subtitleFiles()->addFromUrl(folder.filePath(name));
        EXPECT_TRUE(shows(name));
    }
    member.page()->selectQuality("high");
    EXPECT_TRUE(waitUntil([&] { return member.player()->source().url.endsWith("quality=high"); }));
    EXPECT_TRUE(shows("one.srt"));
    // The second episode starts without entries. Going back below must bring the list and the
    // selection of the first one back.
    seeEpisode(1);
    EXPECT_TRUE(shows({}));
    EXPECT_TRUE(member.picture()->subtitleFiles()->entries().empty());
    seeEpisode(0);
    EXPECT_TRUE(shows("one.srt"));

    // The decoder changes as the film plays, also when somebody presses twice; other settings need a new player.
    const int instance = member.page()->player()->instance();
    member.picture()->toggleDecodingMode();
    member.picture()->toggleDecodingMode();
    runFor(800);
    EXPECT_EQ(member.page()->player()->instance(), instance);
    // This setting cannot be changed on a running player. The new player has to pick up the chosen
    // subtitle again.
    member.context().get<PlayerSettingsProvider>().setLowMemoryMode(true);
    EXPECT_TRUE(waitUntil([&] { return member.page()->player()->instance() > instance; }));
    EXPECT_TRUE(shows("one.srt"));

    // Switches subtitles off, which is a choice like any other: after going to the next episode
    // and back both files are still listed, but neither is shown.
    member.picture()->tracks()->chooseSubtitle("no");
    seeEpisode(1);
    seeEpisode(0);
    // Gives a selection that is restored late the time to appear, since nothing being shown is
    // also the state right after the switch.
    runFor(500);
    EXPECT_TRUE(shows({}));
    EXPECT_EQ(member.picture()->subtitleFiles()->entries().size(), 2U);
}

// The service last heard a pause from the owner's account, while the owner has pressed play with
// no connection. When he connects again his newer action must win, for the member and for himself.
TEST_F(RoomTest, WhoPlaysOnWithoutALineTakesTheOthersAlong) {
    // The owner's connection before this one, which the service still believes in.
    RoomGuest before(service, owner, code);
    ASSERT_TRUE(waitUntil([&] { return before.isThere(); }));
    for (const char* operation : {"seek", "pause"})
        before.send({{"type", "playback"}, {"op", operation}, {"position", 20'000}});
    ASSERT_TRUE(waitUntil([&] { return !owner.player()->isPlaying() && !member.player()->isPlaying(); }));
    // Closes the socket beneath the page, so that the play on the next line cannot be sent. Only
    // the retry after it brings the two together.
    qobject_cast<RoomSocket*>(owner.page()->channel())->close();
    waitFor(owner.picture()->setPlaying(true));
    owner.page()->retryConnection();
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }));
    EXPECT_TRUE(owner.player()->isPlaying());
}

// After a jump the member's film may be there before the owner's. The member then has to wait, so
// that both go on within 400ms and not just within inStep.
TEST_F(RoomTest, WhoIsQuickerAfterAJumpWaitsForTheOwner) {
    runFor(1000);
    // Slows down the next request for the film by 1.5 seconds, jumps, and waits until the member
    // has passed the place. If the owner is then still within 100ms of it, he was the slow one and
    // the case is the wanted one.
    const auto isQuicker = [&](milliseconds place) {
        service.breakNext({.path = "/media/film.mp4", .delayMs = 1500});
        owner.picture()->seeking()->onProgressSeek(int(place.count()));
        waitUntil([&] { return member.player()->position() > place; });
        return owner.player()->position() < place + 100ms;
    };
    // Only the first request is slow, and on a busy machine that may be the member's.
    milliseconds place = 100s;
    // Each try goes 20s further, so that the member's old position cannot count as having arrived.
    // The tries that can succeed are 100, 120, 140 and 160s; reaching 180s fails the test below.
    while (!isQuicker(place) && place < 180s)
        place += 20s;
    ASSERT_LT(place, 180s);
    ASSERT_TRUE(waitUntil([&] { return owner.player()->position() > place + 1s; }));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 400ms; }, 3000));
}

// Switching off an account in the middle of a film ends that person's session and visit, while the
// owner's film goes on. Once the account is on again, signing in and entering work as before.
TEST_F(RoomTest, WhoIsShutOutInTheMiddleOfAFilmLeavesItToTheOthers) {
    auto& administrator = owner.context().get<AuthSession>();
    auto& session = member.context().get<AuthSession>();
    const QString account = QStringLiteral("/admin/users/%1").arg(session.userId());
    // Sends the change with the owner's session, as his account may administer users, and returns
    // the status of the answer.
    const auto setActive = [&](bool isActive) {
        const Json change{{"is_active", isActive}};
        return waitFor(administrator.sendAuthorized(account, QStringLiteral("PUT"), change)).status;
    };
    EXPECT_EQ(setActive(false), 200);
    EXPECT_TRUE(waitUntil([&] { return !session.isSignedIn() && !member.page(); }));
    EXPECT_THROW(waitFor(session.login("xiaoyu", "kivora-demo")), Failure);
    // Noted after the member is out, so that a full second of progress shows a film that still
    // runs and not one that ran until then.
    const milliseconds position = owner.player()->position();
    EXPECT_TRUE(waitUntil([&] { return owner.player()->position() > position + 1s; }));
    EXPECT_EQ(setActive(true), 200);
    waitFor(session.login("xiaoyu", "kivora-demo"));
    member.enter(code);
    EXPECT_TRUE(waitUntil([&] { return member.isReady() && apart(owner, member) < inStep; }));
}

// The service goes away and comes back while both are watching. The clients must connect again
// unaided, and what happened to the room in between must reach both.
TEST_F(RoomTest, HealsByItselfWhenTheServiceStartsAnew) {
    ASSERT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < inStep; }));
    QStringList notices;
    QObject::connect(&member.room(), &RoomState::noticed, [&](const QString& text) { notices.append(text); });
    service.restart();
    // Both must have noticed the loss first. Otherwise the jump below might still go out over the
    // old connection and would prove nothing about catching up.
    ASSERT_TRUE(waitUntil([&] { return !owner.room().isConnected() && !member.room().isConnected(); }));
    // A change whose answer got lost on the way.
    service.send("PUT", "/rooms/" + code, QJsonObject{{"name", "周六放映室"}},
                 owner.context().get<ApiClient>().accessToken());
    // What the owner does meanwhile, the member does afterwards.
    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] {
        return member.room().episodeIndex() == 1 && owner.isReady() && member.isReady() &&
               member.player()->isPlaying() && apart(owner, member) < inStep;
    }));
    // Says that the sync is restored. Exactly one such line may appear, however many attempts the
    // connection took.
    EXPECT_EQ(notices.count("已恢复同步"), 1);
    // The new name was sent to the service while the owner had no connection, so he has to fetch
    // the state of the room when he is back.
    EXPECT_TRUE(waitUntil([&] { return owner.room().roomName() == "周六放映室"; }));
    // The owner was gone for a moment during the restart, which must not leave the member with the
    // right to steer.
    EXPECT_FALSE(member.room().canSteer());
}

// A room whose film has run out would show its last picture to whoever comes back. The film starts
// over on entering, but not a second time when it ends during the same visit.
TEST_F(RoomTest, AFilmThatHasEndedBeginsAnewForWhoComesBack) {
    waitFor(owner.picture()->jumpToEpisode(1));
    ASSERT_TRUE(waitUntil([&] {
        return owner.room().episodeIndex() == 1 && owner.isReady() && member.room().episodeIndex() == 1 &&
               member.isReady();
    }));
    QStringList notices;
    QObject::connect(&member.room(), &RoomState::noticed, [&](const QString& text) { notices.append(text); });
    const milliseconds end = owner.player()->duration();
    // One second before the end, so that both players stop because the film is over and not
    // because somebody paused it.
    owner.picture()->seeking()->onProgressSeek(double((end - 1s).count()));
    ASSERT_TRUE(waitUntil([&] { return !owner.player()->isPlaying() && !member.player()->isPlaying(); }));
    // The notice says that the owner paused. The end of a film stops the players too, but must not
    // be reported as his doing.
    EXPECT_FALSE(notices.contains("房主暂停了播放")) << "nobody did";
    owner.leave();
    member.leave();
    // Both have to be out, so that the room is empty when the owner comes back.
    ASSERT_TRUE(waitUntil([&] { return !owner.page() && !member.page(); }));
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && owner.player()->isPlaying(); }));
    EXPECT_LT(owner.player()->position(), 20s);
    owner.picture()->seeking()->onProgressSeek(double((end - 1s).count()));
    ASSERT_TRUE(waitUntil([&] { return !owner.player()->isPlaying(); }));
    // This wait is meant to run out: for 1.5 seconds the film must not start again by itself.
    EXPECT_FALSE(waitUntil([&] { return owner.player()->isPlaying(); }, 1500)) << "once is enough";
}

// Cuts off a visit at awkward moments and checks two things from outside: the number of player
// threads in this process and the number of people the service counts in the room.
TEST_F(RoomTest, WhoLeavesAtAnyMomentLeavesNothingBehind) {
    const auto leave = [&] {
        member.leave();
        return waitUntil([&] { return !member.page(); }, 5000);
    };
    ASSERT_TRUE(leave());
    // The level to return to, with the member out and only the owner's film running. The loop
    // lowers it until half a second passes without a further thread ending; too high a level would
    // hide threads left behind later.
    int playing = playingThreads();
    // Those of the member's player may still be ending.
    while (waitUntil([&] { return playingThreads() < playing; }, 500))
        playing = playingThreads();
    ASSERT_GT(playing, 0) << "the owner's film";
    const QString token = owner.context().get<ApiClient>().accessToken();
    const auto peopleInside = [&] {
        return service.get("/rooms/" + code, token).json()["online_users_count"].toInt();
    };

    // Something that is under way when the member leaves, and its name for the failure message.
    struct Moment {
        const char* what;
        std::function<void()> begin;
    };
    // Each moment is tried with four delays, which makes twelve visits. The start does nothing of
    // its own, so with a delay of 0 the member leaves directly after entering.
    const Moment moments[] = {
        {"the start", [] {}},
        {"another player",
         [&] {
             // The rebuilding has to hit a player that is already running, not one that is still
             // being set up.
             waitUntil([&] { return member.isReady(); });
             member.page()->player()->rebuildPlayer({.reason = "test"});
         }},
        {"a new connection",
         [&] {
             waitUntil([&] { return member.room().isConnected(); });
             member.page()->retryConnection();
         }},
    };
    for (const Moment& moment : moments)
        for (const int later : {0, 10, 100, 400}) {
            member.enter(code);
            moment.begin();
            runFor(later);
            ASSERT_TRUE(leave());
            // Players end their threads some time after the page has gone, hence the wait.
            EXPECT_TRUE(waitUntil([&] { return playingThreads() <= playing; }, 5000))
                << later << " ms after " << moment.what;
            // The one person left is the owner. A member still counted here would mean that his
            // connection outlived his page.
            EXPECT_TRUE(waitUntil([&] { return peopleInside() == 1; }, 5000))
                << later << " ms after " << moment.what;
        }
}

// Follows the keyboard focus of somebody who is writing through sheets, full screen, a lost
// connection, a new player and a second visit. It must come back to the chat field when he had it
// there, and otherwise stay on something visible.
TEST_F(RoomTest, WhoTalksKeepsTheKeysAfterASheet) {
    QQuickWindow& window = *member.window();
    window.requestActivate();
    // The place is given in the item's own coordinates and mapped to the window, where the mouse
    // event is delivered.
    const auto click = [&](const QQuickItem& item, QPointF place) {
        QTest::mouseClick(&window, Qt::LeftButton, {}, item.mapToScene(place).toPoint());
    };
    QQuickItem* found = itemNamed("chat-field", window.contentItem());
    ASSERT_TRUE(found);
    QQuickItem& field = *found;
    auto& navigator = member.context().get<Navigator>();
    // Clicks 20 pixels from the right edge of the field, which opens the sticker sheet, and closes
    // the sheet with a result as a chosen sticker would.
    const auto pickSticker = [&] {
        click(field, {field.width() - 20, field.height() / 2});
        EXPECT_TRUE(waitUntil([&] { return navigator.top()->name() == "StickerSheet"; }));
        runFor(50);
        navigator.top()->close(QVariantMap{{"asset", "assets/emoji/love.json"}});
        EXPECT_TRUE(waitUntil([&] { return navigator.top()->name() == "RoomPage"; }));
    };
    pickSticker();
    EXPECT_TRUE(waitUntil([&] { return field.hasActiveFocus(); }));

    // Pressed once too often, Escape leaves no room.
    for (int press = 0; press < 3; ++press)
        QTest::keyClick(&window, Qt::Key_Escape);
    runFor(100);
    EXPECT_FALSE(field.hasActiveFocus());
    EXPECT_FALSE(navigator.top()->isClosing());
    field.forceActiveFocus();

    // By keyboard to a film that has hidden its buttons, and on to them.
    VanteloVideoPlayerState& film = *member.picture();
    film.overlay()->hideControls();
    // The limit keeps a focus chain that never reaches the film from looping forever; the check
    // after the loop then fails.
    for (int press = 0; press < 10 && !film.hasActiveFocus(); ++press)
        QTest::keyClick(&window, Qt::Key_Tab);
    EXPECT_EQ(window.activeFocusItem(), &film);
    // Arriving by keyboard has to bring the hidden controls back, or the next Tab would have no
    // button to go to.
    EXPECT_TRUE(film.overlay()->isShown());
    runFor(100);
    QTest::keyClick(&window, Qt::Key_Tab);
    EXPECT_TRUE(film.isAncestorOf(window.activeFocusItem()));
    field.forceActiveFocus();

    // In full screen, where the field is gone, they are the film's.
    film.toggleFullscreen();
    EXPECT_TRUE(waitUntil([&] { return film.hasActiveFocus(); }));
    film.toggleFullscreen();
    EXPECT_TRUE(waitUntil([&] { return field.isVisible(); }));

    // The button over it that connects anew goes once it is pressed, and takes them from nobody.
    const auto loseConnection = [&] {
        // Writes the state of a lost connection straight into the room, so the button appears
        // without a real break. The count of 10 falls back to 0 when the button works, which is
        // how the presses below are recognised.
        member.room().update([](RoomPlaybackState& view) {
            view.showReconnect = true;
            view.reconnectAttempts = 10;
        });
        runFor(100);
    };
    field.forceActiveFocus();
    loseConnection();
    // The button sits 40 pixels below the middle of the film. A click that missed it would leave
    // the attempts at 10.
    click(film, {film.width() / 2, film.height() / 2 + 40});
    EXPECT_EQ(member.room().reconnectAttempts(), 0);
    EXPECT_TRUE(field.hasActiveFocus());
    film.forceActiveFocus();
    loseConnection();
    // Tabs on until the focus is on the button that reads "retry", with a limit as above.
    for (int press = 0; press < 30 && window.activeFocusItem()->property("text") != "重试"; ++press)
        QTest::keyClick(&window, Qt::Key_Tab);
    QTest::keyClick(&window, Qt::Key_Return);
    EXPECT_EQ(member.room().reconnectAttempts(), 0);
    // The button disappears while it has the focus, which must move on to something that can be
    // seen.
    EXPECT_TRUE(window.activeFocusItem()->isVisible());
    field.forceActiveFocus();

    // A new player while a sheet is open takes them from nobody.
    member.page()->actions()->openMembersPage();
    // The film is replaced while the sheet has the focus. Closing the sheet must still give it
    // back to the field and not to the new player.
    member.page()->player()->rebuildPlayer({.reason = "test"});
    runFor(100);
    navigator.top()->close();
    EXPECT_TRUE(waitUntil([&] { return field.hasActiveFocus(); }));

    // Another list brings everybody in once more; who is writing goes on, also when he comes back to it
    // later.
    owner.window()->requestActivate();
    // Takes the focus from the member's window first. Hiding the owner's window afterwards leaves
    // this program without any focused window.
    ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
    // As when another program has the keys.
    owner.window()->hide();
    ASSERT_TRUE(waitUntil([] { return !QGuiApplication::focusWindow(); }));
    const QVariantMap room = navigator.top()->arguments();
    owner.page()->actions()->openPlaylistEditor();
    // As in the first test, a shorter list makes the member leave the room and join again, this
    // time while his window is inactive.
    owner.context().get<Navigator>().top()->close(owner.room().episodes().mid(1));
    ASSERT_TRUE(waitUntil([&] { return !navigator.top() && !member.page(); }));
    navigator.show("RoomPage", room);
    ASSERT_TRUE(waitUntil([&] { return member.page() && member.page()->isOpen(); }));
    window.requestActivate();
    EXPECT_TRUE(waitUntil([&] {
        // The field has to be looked up anew: the earlier reference belongs to the page that was
        // closed and must not be used from here on.
        const QQuickItem* again = itemNamed("chat-field", window.contentItem());
        return window.isActive() && again && again->hasActiveFocus();
    }));
    QTest::keyClick(&window, Qt::Key_K);
    // A real key press shows that the focus is more than a flag. The draft holds nothing else, as
    // the sticker was not put into it.
    EXPECT_EQ(member.page()->chat()->draft()->text(), "k");
}

// Some switches are personal, such as bullets, system messages and following along; others, such
// as privacy and the bot, change the room. Each is checked on the side where it should act, and
// where it matters also on the other.
TEST_F(RoomTest, EachSwitchOfThePanelsHoldsAtOnceAndOnlyForWhomItIsMeant) {
    const auto bullets = [](const Viewer& viewer) {
        return findIn<RoomBulletLayer>(viewer.window()->contentItem())->isVisible();
    };
    owner.page()->setShowsBullets(false);
    EXPECT_FALSE(bullets(owner));
    EXPECT_TRUE(bullets(member));

    // Reads the rows from the model and not from the screen, adding 1 for each row that is marked
    // as an activity.
    const auto activities = [](const Viewer& viewer) {
        const ChatTimelineModel& rows = *viewer.page()->chat()->timeline();
        int count = 0;
        for (int row = 0; row < rows.count(); ++row)
            count += rows.data(rows.index(row), Qt::UserRole).value<ChatRow>().isActivity;
        return count;
    };
    // Both timelines need such rows beforehand, or the 0 below would hold without the switch doing
    // anything.
    ASSERT_TRUE(waitUntil([&] { return activities(owner) > 0 && activities(member) > 0; }));
    member.page()->setShowsSystemMessages(false);
    EXPECT_EQ(activities(member), 0);
    EXPECT_GT(activities(owner), 0);

    const auto isNear = [&](milliseconds place) {
        return std::chrono::abs(member.player()->position() - place) < 5s;
    };
    // With following switched off, the owner's pause and jump to 90s must pass the member by.
    // Switching it on again has to fetch the missed place without the owner doing anything more.
    member.page()->setAutoSync(false);
    waitFor(owner.picture()->setPlaying(false));
    owner.picture()->seeking()->onProgressSeek(90'000);
    EXPECT_FALSE(waitUntil([&] { return isNear(90s); }, 1500)) << "the member looks on alone";
    member.page()->setAutoSync(true);
    EXPECT_TRUE(waitUntil([&] { return isNear(90s); }, 5000)) << "and with the others again";

    owner.page()->actions()->setRoomPrivacy(true);
    EXPECT_TRUE(waitUntil([&] { return owner.room().view().isPrivate; }, 3000));

    // Waits until the bot panel is usable for both, since act() is called on either side below.
    ASSERT_TRUE(waitUntil([&] { return owner.page()->bot()->canAct() && member.page()->bot()->canAct(); }));
    owner.page()->bot()->act();
    auto& navigator = owner.context().get<Navigator>();
    ASSERT_TRUE(waitUntil([&] { return navigator.top()->name() == "BotSummonSheet"; }));
    // Closing the sheet with an account id chooses that bot. Its name then has to stand in the
    // title for both viewers.
    navigator.top()->close("user-900002");
    const auto title = [](const Viewer& viewer) { return viewer.page()->bot()->title(); };
    EXPECT_TRUE(
        waitUntil([&] { return title(owner) == "小舟 已在房间" && title(member) == title(owner); }, 3000));
    // The same call does the opposite while a bot is in the room: it sends the bot away, and the
    // member may do so although the owner brought it in.
    member.page()->bot()->act();
    EXPECT_TRUE(
        waitUntil([&] { return title(member) == "召唤 Bot" && title(owner) == title(member); }, 3000));
}

// In a screening nobody steers: the place in the film follows from the clock and the planned
// start. A guest who comes late has to land in the middle.
TEST(Screening, PlaysForEverybodyByItself) {
    TestService service{{"--demo"}};
    Viewer administrator{service, "demo"};
    const QString token = administrator.context().get<ApiClient>().accessToken();
    const QDateTime now = QDateTime::currentDateTimeUtc();
    const auto at = [&now](int seconds) { return now.addSecs(seconds).toString(Qt::ISODate); };
    // Opened two minutes ago, began one minute ago and ends in ten, all counted from the same
    // moment, so the guest joins a film that is already running.
    const QJsonObject screening{{"title", "湖上的夜晚"},
                                {"video_url", service.origin() + "/media/lake-long.mp4"},
                                {"open_at", at(-120)},
                                {"start_at", at(-60)},
                                {"end_at", at(600)}};
    ASSERT_EQ(service.send("POST", "/api/admin/screenings", screening, token).status, 200);
    QString code;
    // Finds the room of this screening by its start time, as the list may hold others as well.
    for (const QJsonValue planned : service.get("/api/screenings", token).json()["screenings"].toArray())
        if (planned["start_at"] == screening["start_at"])
            code = planned["room_code"].toString();

    Viewer guest{service, "xiaoyu"};
    guest.enter(code);
    ASSERT_TRUE(waitUntil([&] { return guest.isReady(); }));
    EXPECT_TRUE(waitUntil([&] {
        // The film began 60 seconds before now, so those are added to the time since. Five seconds
        // after now the guest should be at 65s, give or take inStep.
        const milliseconds elapsed(now.msecsTo(QDateTime::currentDateTimeUtc()) + 60'000);
        return guest.player()->isPlaying() && std::chrono::abs(guest.player()->position() - elapsed) < inStep;
    }));
    EXPECT_FALSE(guest.room().canSteer());
    // Sent by the administrator to the rooms in general; no room code is given, and the guest's
    // page must show it all the same.
    service.send("POST", "/admin/rooms/broadcast", {{"text", "散场后别走"}}, token);
    EXPECT_TRUE(waitUntil([&] { return guest.page()->announcement() == "散场后别走"; }));
}

#include "tests/support/room_viewer.h"

#include <gtest/gtest.h>

#include <QDir>

/// Two whole clients in one room of the local service, with real players.

namespace {

/// What the settings tolerate; how much better it is tells the bench, on a machine that has nothing else to do.
constexpr milliseconds inStep = 3s;

struct RoomTest : testing::Test {
    TestService service{{"--demo"}};
    QString code;
    Viewer owner{service, "demo"};
    Viewer member{service, "xiaoyu"};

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
    int count = 0;
    for (const QString& thread : QDir("/proc/self/task").entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        QFile name("/proc/self/task/" + thread + "/comm");
        count += name.open(QIODevice::ReadOnly) && name.readAll().startsWith("mpv");
    }
    return count;
}

} // namespace

TEST_F(RoomTest, TheMemberSeesWhatTheOwnerDoes) {
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < inStep; }));
    EXPECT_FALSE(member.room().canSteer());

    waitFor(owner.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }, 3000));
    owner.picture()->seeking()->onProgressSeek(20'000);
    EXPECT_TRUE(
        waitUntil([&] { return std::chrono::abs(member.player()->position() - 20s) < 500ms; }, 5000));
    owner.picture()->setSpeed(1.5);
    EXPECT_TRUE(waitUntil([&] { return member.room().player.speed == 1.5; }, 3000));
    waitFor(owner.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }, 3000));

    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1 && member.isReady(); }));
    EXPECT_TRUE(member.page()->player()->parameters()["videoUrl"].toString().endsWith("?2"));
    EXPECT_EQ(member.picture()->speed(), 1.5) << "the speed goes along to the next episode";

    member.page()->selectQuality("high");
    EXPECT_TRUE(waitUntil([&] {
        return member.page()->player()->parameters()["videoUrl"].toString().endsWith("quality=high") &&
               member.isReady() && apart(owner, member) < inStep;
    }));
    EXPECT_FALSE(owner.page()->player()->parameters()["videoUrl"].toString().contains("quality"));

    owner.leave();
    EXPECT_TRUE(waitUntil([&] { return member.room().canSteer(); }, 3000));
    EXPECT_TRUE(member.player()->isPlaying()) << "nobody paused";
    waitUntil([&] { return !owner.page(); }, 2000);
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && !member.room().canSteer(); }));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < inStep; }));
}

TEST_F(RoomTest, HealsByItselfWhenTheServiceStartsAnew) {
    ASSERT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < inStep; }));
    QStringList notices;
    QObject::connect(&member.room(), &RoomState::noticed, [&](const QString& text) { notices.append(text); });
    service.restart();
    ASSERT_TRUE(waitUntil([&] { return !owner.room().isConnected() && !member.room().isConnected(); }));
    ASSERT_TRUE(waitUntil([&] { return owner.room().isConnected() && member.room().isConnected(); }));
    owner.picture()->seeking()->onProgressSeek(30'000);
    EXPECT_TRUE(waitUntil([&] {
        return member.player()->isPlaying() && member.player()->position() > 30s && apart(owner, member) < inStep;
    }));
    EXPECT_EQ(notices.count("已恢复同步"), 1);
    EXPECT_FALSE(member.room().canSteer());
}

TEST_F(RoomTest, AFilmThatHasEndedBeginsAnewForWhoComesBack) {
    waitFor(owner.picture()->jumpToEpisode(1));
    ASSERT_TRUE(waitUntil([&] {
        return owner.room().episodeIndex() == 1 && owner.isReady() && member.room().episodeIndex() == 1 && member.isReady();
    }));
    const milliseconds end = owner.player()->duration();
    owner.picture()->seeking()->onProgressSeek(double((end - 1s).count()));
    ASSERT_TRUE(waitUntil([&] { return !owner.player()->isPlaying() && !member.player()->isPlaying(); }));
    owner.leave();
    member.leave();
    ASSERT_TRUE(waitUntil([&] { return !owner.page() && !member.page(); }));
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && owner.player()->isPlaying(); }));
    EXPECT_LT(owner.player()->position(), 20s);
}

TEST_F(RoomTest, WhoLeavesAtAnyMomentLeavesNothingBehind) {
    const auto leave = [&] {
        member.leave();
        return waitUntil([&] { return !member.page(); }, 5000);
    };
    ASSERT_TRUE(leave());
    const int playing = playingThreads();
    ASSERT_GT(playing, 0) << "the owner's film";
    const QString token = owner.context().get<ApiClient>().accessToken();
    const auto peopleInside = [&] {
        return service.get("/rooms/" + code, token).json()["online_users_count"].toInt();
    };

    struct Moment {
        const char* what;
        std::function<void()> begin;
    };
    const Moment moments[] = {
        {"the start", [] {}},
        {"another player",
         [&] {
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
            waitUntil([] { return false; }, later);
            ASSERT_TRUE(leave());
            EXPECT_TRUE(waitUntil([&] { return playingThreads() == playing; }, 5000))
                << later << " ms after " << moment.what;
            EXPECT_TRUE(waitUntil([&] { return peopleInside() == 1; }, 5000))
                << later << " ms after " << moment.what;
        }
}

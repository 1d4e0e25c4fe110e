#include "tests/support/room_viewer.h"

#include <gtest/gtest.h>

/// Two whole clients in one room of the local service, with real players.

namespace {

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

} // namespace

TEST_F(RoomTest, TheMemberSeesWhatTheOwnerDoes) {
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < 500ms; }));
    EXPECT_FALSE(member.room().canSteer());

    waitFor(owner.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }));
    owner.picture()->seeking()->onProgressSeek(20'000);
    EXPECT_TRUE(waitUntil([&] { return std::chrono::abs(member.player()->position() - 20s) < 500ms; }));
    owner.picture()->setSpeed(1.5);
    EXPECT_TRUE(waitUntil([&] { return member.room().player.speed == 1.5; }));
    waitFor(owner.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }));

    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1 && member.isReady(); }));
    EXPECT_TRUE(member.page()->player()->parameters()["videoUrl"].toString().endsWith("?2"));
    EXPECT_EQ(member.picture()->speed(), 1.5) << "the speed goes along to the next episode";

    member.page()->selectQuality("high");
    EXPECT_TRUE(waitUntil([&] {
        return member.page()->player()->parameters()["videoUrl"].toString().endsWith("quality=high") &&
               member.isReady() && apart(owner, member) < 3s;
    }));
    EXPECT_FALSE(owner.page()->player()->parameters()["videoUrl"].toString().contains("quality"));

    owner.leave();
    EXPECT_TRUE(waitUntil([&] { return member.room().canSteer(); }));
    EXPECT_TRUE(member.player()->isPlaying()) << "nobody paused";
    waitUntil([&] { return !owner.page(); });
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && !member.room().canSteer(); }));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 3s; }));
}

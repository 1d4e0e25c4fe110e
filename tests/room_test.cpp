#include "app/chat/room_chat.h"
#include "app/danmaku/room_bullet_layer.h"
#include "app/room/panels/room_bot.h"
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
               member.isReady() && apart(owner, member) < 3s;
    }));
    EXPECT_FALSE(owner.page()->player()->parameters()["videoUrl"].toString().contains("quality"));

    owner.leave();
    EXPECT_TRUE(waitUntil([&] { return member.room().canSteer(); }, 3000));
    EXPECT_TRUE(member.player()->isPlaying()) << "nobody paused";
    waitUntil([&] { return !owner.page(); }, 2000);
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && !member.room().canSteer(); }));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 3s; }));
}

TEST_F(RoomTest, EachSwitchOfThePanelsHoldsAtOnceAndOnlyForWhomItIsMeant) {
    const auto bullets = [](const Viewer& viewer) {
        return findIn<RoomBulletLayer>(viewer.window()->contentItem())->isVisible();
    };
    owner.page()->setShowsBullets(false);
    EXPECT_FALSE(bullets(owner));
    EXPECT_TRUE(bullets(member));

    const auto activities = [](const Viewer& viewer) {
        const ChatTimelineModel& rows = *viewer.page()->chat()->timeline();
        int count = 0;
        for (int row = 0; row < rows.count(); ++row)
            count += rows.data(rows.index(row), Qt::UserRole).value<ChatRow>().isActivity;
        return count;
    };
    ASSERT_TRUE(waitUntil([&] { return activities(owner) > 0 && activities(member) > 0; }));
    member.page()->setShowsSystemMessages(false);
    EXPECT_EQ(activities(member), 0);
    EXPECT_GT(activities(owner), 0);

    const auto isNear = [&](milliseconds place) {
        return std::chrono::abs(member.player()->position() - place) < 5s;
    };
    member.page()->setAutoSync(false);
    owner.picture()->seeking()->onProgressSeek(90'000);
    EXPECT_FALSE(waitUntil([&] { return isNear(90s); }, 1500)) << "the member looks on alone";
    member.page()->setAutoSync(true);
    EXPECT_TRUE(waitUntil([&] { return isNear(90s); }, 5000)) << "and with the others again";

    owner.page()->actions()->setRoomPrivacy(true);
    EXPECT_TRUE(waitUntil([&] { return owner.room().view().isPrivate; }, 3000));

    ASSERT_TRUE(waitUntil([&] { return owner.page()->bot()->canAct() && member.page()->bot()->canAct(); }));
    owner.page()->bot()->act();
    auto& navigator = owner.context().get<Navigator>();
    ASSERT_TRUE(waitUntil([&] { return navigator.top()->name() == "BotSummonSheet"; }));
    navigator.top()->close("-2");
    const auto title = [](const Viewer& viewer) { return viewer.page()->bot()->title(); };
    EXPECT_TRUE(waitUntil([&] { return title(owner) == "小舟 已在房间" && title(member) == title(owner); }, 3000));
    member.page()->bot()->act();
    EXPECT_TRUE(waitUntil([&] { return title(member) == "召唤 Bot" && title(owner) == title(member); }, 3000));
}

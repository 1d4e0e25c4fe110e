#include "app/player/page/player_gestures.h"
#include "app/player/page/player_keys.h"
#include "app/player/page/player_seeking.h"
#include "app/player/page/player_text.h"
#include "app/player/page/source_decisions.h"
#include "app/player/page/source_problem.h"
#include "app/player/page/vantelo_video_player_state.h"

#include <gtest/gtest.h>

namespace {

std::string text(const QString& text) { return text.toStdString(); }

TEST(PlayerDecisions, TimesSpeedsAndEpisodesAsText) {
    EXPECT_EQ(text(formatPlaybackTime(0ms)), "00:00");
    EXPECT_EQ(text(formatPlaybackTime(5min + 7999ms)), "05:07");
    EXPECT_EQ(text(formatPlaybackTime(1h + 2min + 3s)), "1:02:03");
    EXPECT_EQ(text(speedText(1)), "1.0x");
    EXPECT_EQ(text(speedText(1.25)), "1.25x");
    EXPECT_EQ(text(episodeLine(3, "大结局")), "第 3 集 · 大结局");
    EXPECT_EQ(text(episodeLine(12, "第 12集")), "第 12 集");
    EXPECT_EQ(text(episodeLine(12, "12")), "第 12 集 · 12");
}

TEST(PlayerDecisions, CoreAndStartOfASource) {
    EXPECT_EQ(choosePlayerCore(PlayerCore::fvp, false, false), (CoreChoice{PlayerCore::fvp, {}}));
    EXPECT_EQ(choosePlayerCore(PlayerCore::mediaKit, true, true), (CoreChoice{PlayerCore::mediaKit, {}}));
    EXPECT_EQ(choosePlayerCore(PlayerCore::fvp, true, false).core, PlayerCore::mediaKit);
    EXPECT_EQ(text(choosePlayerCore(PlayerCore::videoPlayer, false, true).notice),
              "检测到独立音轨，已自动切换为 MPV 内核");

    EXPECT_EQ(startOfSource(0ms, 0), std::nullopt);
    EXPECT_EQ(startOfSource(20s, 30), 30s);
    EXPECT_EQ(startOfSource(10min, 30), 10min);

    EXPECT_TRUE(isPlayListLocal("线路1集$https://a$$$第1集$/films/b.mp4#第2集$/films/c.mp4"));
    EXPECT_EQ(text(firstPlayListUrl(" 第1集$https://a/x.m3u8 #第2集$c")), "https://a/x.m3u8");
}

TEST(PlayerDecisions, CredentialsOfAnAddressAreWhoSignsIn) {
    struct Case {
        const char* address;
        const char* opened;
        std::optional<HttpSignIn> user;
    };
    const Case cases[] = {
        {"https://me:pa%40ss%3A1@Host/Films/%E4%B8%80.mp4?a=b@c", "https://Host/Films/%E4%B8%80.mp4?a=b@c",
         HttpSignIn{"me", "pa@ss:1"}},
        {"HTTP://me@host", "HTTP://host", HttpSignIn{"me", ""}},
        {"https://host/mail@me.mp4", "https://host/mail@me.mp4", {}},
        {"ftp://me:x@host/a", "ftp://me:x@host/a", {}},
    };
    for (const Case& example : cases) {
        const MediaSource request = applyAddressCredentials(
            {.url = example.address, .headers = {{"authorization", "Bearer old"}, {"Referer", "x"}}});
        EXPECT_EQ(text(request.url), example.opened);
        EXPECT_EQ(request.signIn, example.user);
        // Only one of them can say who the person is.
        EXPECT_EQ(request.headers.contains("authorization"), !example.user);
    }
}

TEST(PlayerDecisions, KeysMeanWhatIsAllowed) {
    const PlayerKeyRights all{.canSwitchEpisode = true, .hasChat = true};
    const PlayerKeyRights locked{.isLocked = true, .canSwitchEpisode = true, .hasChat = true};
    struct Case {
        int key;
        Qt::KeyboardModifiers modifiers;
        std::optional<PlayerKeyPress> meaning;
        bool worksLocked;
    };
    const Case cases[] = {
        {Qt::Key_Space, {}, PlayerKeyPress{PlayerKey::playPause}, true},
        {Qt::Key_Left, Qt::ShiftModifier, PlayerKeyPress{PlayerKey::back}, true},
        {Qt::Key_L, Qt::ControlModifier, PlayerKeyPress{PlayerKey::lock}, true},
        {Qt::Key_L, {}, {}, false},
        {Qt::Key_N, Qt::ControlModifier, PlayerKeyPress{PlayerKey::nextEpisode}, false},
        {Qt::Key_C, Qt::ControlModifier, PlayerKeyPress{PlayerKey::chat}, false},
        {Qt::Key_3, Qt::ControlModifier, PlayerKeyPress{PlayerKey::speed, 1.5}, false},
        {Qt::Key_3, Qt::ControlModifier | Qt::KeypadModifier, {}, false},
        {Qt::Key_6, Qt::ControlModifier, {}, false},
    };
    for (const Case& example : cases) {
        EXPECT_EQ(playerKeyFor(example.key, example.modifiers, all), example.meaning) << example.key;
        EXPECT_EQ(playerKeyFor(example.key, example.modifiers, locked).has_value(), example.worksLocked);
    }
    EXPECT_FALSE(playerKeyFor(Qt::Key_1, Qt::ControlModifier, {.canChangeSpeed = false}));
    EXPECT_FALSE(playerKeyFor(Qt::Key_N, Qt::ControlModifier, {}));
}

TEST(PlayerDecisions, AMiniWindowHasTheShapeOfItsVideo) {
    EXPECT_EQ(miniWindowAspect({1920, 1080}), QSize(16, 9));
    EXPECT_EQ(miniWindowAspect({1440, 1080}), QSize(4, 3));
    EXPECT_EQ(miniWindowAspect({1080, 1920}), QSize(9, 16));
    EXPECT_EQ(miniWindowAspect({3000, 1000}), QSize(16, 9));
    EXPECT_EQ(miniWindowAspect({0, 0}), QSize(16, 9));
}

TEST(PlayerDecisions, AHostTellsWhyThereIsNoVideo) {
    const struct {
        int status;
        const char* type;
        const char* body;
        const char* problem;
    } cases[] = {{403, "", "", "没有权限播放这个视频，链接可能已过期（403）"},
                 {404, "text/html", "", "视频不存在，或链接已失效（404）"},
                 {502, "", "", "视频服务器暂时出了问题，请稍后再试（502）"},
                 {200, "text/html; charset=utf-8", "", "这个链接是一个网页，不是视频"},
                 {200, "", " <!DOCTYPE html>", "这个链接是一个网页，不是视频"},
                 {206, "video/mp4", "ftyp", ""}};
    for (const auto& [status, type, body, problem] : cases)
        EXPECT_EQ(sourceProblem(status, type, body), problem) << status;
}

TEST(PlayerDecisions, DragsAndDoubleTaps) {
    EXPECT_EQ(horizontalDragTarget(10min, 100min, 1000, 1000), 50min);
    EXPECT_EQ(horizontalDragTarget(10min, 100min, -1000, 1000), 0ms);
    EXPECT_EQ(horizontalDragTarget(90min, 100min, 1000, 1000), 100min);

    EXPECT_EQ(doubleTapAction(0.2, true), SurfaceAction::seekBack);
    EXPECT_EQ(doubleTapAction(0.8, true), SurfaceAction::seekForward);
    EXPECT_EQ(doubleTapAction(0.5, true), SurfaceAction::playPause);
    EXPECT_EQ(doubleTapAction(0.2, false), SurfaceAction::playPause);
}

TEST(PlayerGestures, TellTapsHoldsAndDragsApart) {
    TestClock clock;
    PlayerGestures gestures(clock);
    QStringList told;
    const auto tell = [&](const char* what) { return [&told, what] { told << what; }; };
    QObject::connect(&gestures, &PlayerGestures::tapped, tell("tap"));
    QObject::connect(&gestures, &PlayerGestures::doubleTapped, tell("double"));
    QObject::connect(&gestures, &PlayerGestures::holdStarted, tell("hold"));
    QObject::connect(&gestures, &PlayerGestures::holdEnded, tell("held"));
    QObject::connect(&gestures, &PlayerGestures::horizontalDragStarted, tell("drag"));
    QObject::connect(&gestures, &PlayerGestures::horizontalDragEnded, tell("dragged"));
    QObject::connect(&gestures, &PlayerGestures::horizontalDragCancelled, tell("lost"));
    double risen = 0;
    QObject::connect(&gestures, &PlayerGestures::verticalDragged, [&](double, double way) { risen -= way; });
    const auto click = [&] {
        gestures.press(100, 100);
        gestures.move(103, 98);
        gestures.release();
    };

    click();
    clock.advance(300ms);
    click();
    clock.advance(100ms);
    click();
    clock.advance(1s);
    gestures.press(100, 100);
    clock.advance(600ms);
    gestures.move(200, 100);
    gestures.release();
    gestures.press(100, 100);
    gestures.move(150, 110);
    gestures.release();
    gestures.press(100, 100);
    gestures.move(150, 110);
    gestures.cancel();
    gestures.press(100, 100);
    gestures.move(100, 60);
    gestures.move(100, 10);
    gestures.release();
    clock.advance(1s);
    EXPECT_EQ(told, (QStringList{"tap", "double", "hold", "held", "drag", "dragged", "drag", "lost"}));
    EXPECT_EQ(risen, 50);
}

} // namespace

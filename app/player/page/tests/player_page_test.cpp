#include "app/player/core/tests/test_media.h"
#include "app/player/page/tests/fake_core.h"
#include "app/player/page/tests/player_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

/// A player page with its fake core, in a client of its own.
struct Page {
    explicit Page(TestClient& client)
        : client(client) {
        player.build(client.context, [this](PlayerCore, Clock&, const PlayerCoreSettings&) {
            auto created = std::make_unique<FakeCore>();
            core = created.get();
            return created;
        });
        player.setSize({1000, 500});
        player.videoUrl = "film";
        QObject::connect(&player, &PlayerParameters::message,
                         [this](const QString& text) { messages << text; });
    }
    void start() {
        player.start();
        client.clock.advance(0ms);
    }
    void press(int key, Qt::KeyboardModifiers modifiers = {}) {
        player.handleKeyEvent(key, modifiers, nullptr);
    }

    TestClient& client;
    VanteloVideoPlayerState player;
    FakeCore* core = nullptr;
    QStringList messages;
};

TEST(PlayerPage, OpensASourceWhereItWasLeft) {
    PlayerClient client;
    client.settings.setSkipIntroDuration(30);
    Page page(client);
    page.player.videoUrl = "https://me:secret@host/film.mp4";
    page.player.startPosition = 600'000;
    page.start();
    EXPECT_EQ(page.core->takeCalls(), QStringList{"open https://host/film.mp4 600"});
    EXPECT_EQ(page.core->last.signIn, (HttpSignIn{"me", "secret"}));
    EXPECT_TRUE(page.core->last.headers.contains("User-Agent"));
    EXPECT_TRUE(page.player.opening()->isInitialized());
    EXPECT_EQ(page.messages, QStringList{"视频初始化完成"});

    // The next host hears nothing of this one's password.
    page.player.setProperty("startPosition", 0);
    page.player.setProperty("videoUrl", "https://other/film.mp4");
    client.clock.advance(1s);
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"stop", "open https://other/film.mp4 30"}));
    EXPECT_FALSE(page.core->last.signIn);
    EXPECT_TRUE(page.messages.contains("已跳过片头 30 秒"));

    // A film can turn out to be nothing before its player has said that it is open.
    page.player.setProperty("videoUrl", "https://other/empty.mp4");
    client.clock.advance(1s);
    EXPECT_EQ(page.player.opening()->error(), "视频无法播放");
}

TEST(PlayerPage, TheLaterOfTwoOpensWins) {
    PlayerClient client;
    Page page(client);
    page.player.playlist = episodes({"a", "slow", "c", "broken"});
    page.player.initialEpisodeIndex = -3;
    page.start();
    auto& list = *page.player.episodes();
    const Task<> first = page.player.jumpToEpisode(1);
    client.clock.advance(300ms);
    EXPECT_TRUE(list.isSwitching());
    const Task<> second = page.player.jumpToEpisode(2);
    client.clock.advance(300ms);
    EXPECT_THROW(waitFor(first), Cancelled);
    waitFor(second);
    EXPECT_EQ(list.currentIndex(), 2);
    EXPECT_FALSE(list.isSwitching());
    EXPECT_TRUE(page.player.opening()->isInitialized());

    // One that fails says so, changes nothing and can be tried again.
    const Task<> third = page.player.playNextEpisode();
    client.clock.advance(300ms);
    waitFor(third);
    EXPECT_EQ(page.messages.last(), "播放下一集失败: 没有这个文件");
    EXPECT_EQ(page.player.opening()->error(), "没有这个文件");
    EXPECT_EQ(list.currentIndex(), 2);
    page.core->takeCalls();
    page.player.retry();
    client.clock.advance(300ms);
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"stop", "open broken 0"}));
}

TEST(PlayerPage, AFilmThatBrokeOffGoesOnOnceItsHostIsBack) {
    PlayerClient client;
    MediaHost host;
    Page page(client);
    page.player.videoUrl = host.address("film.mp4");
    page.start();
    ASSERT_TRUE(waitUntil([&] { return page.player.opening()->isInitialized(); }));
    const auto breakOff = [&] {
        host.requests.clear();
        waitFor(page.core->play());
        emit page.core->failed("播放中断");
        waitFor(page.core->pause());
        ASSERT_TRUE(waitUntil([&] { return !host.requests.empty(); }));
    };
    const auto goesOn = [&](int patience) {
        return waitUntil(
            [&] {
                // So little at once that no request runs out of time on a busy machine.
                client.clock.advance(2ms);
                return page.player.isPlaying();
            },
            patience);
    };
    breakOff();
    EXPECT_FALSE(waitUntil([&] { return page.player.isPlaying(); }, 300))
        << "its host is well, so the film is not";

    host.refuses = true;
    breakOff();
    EXPECT_FALSE(goesOn(500));
    host.refuses = false;
    EXPECT_TRUE(goesOn(20'000));
    EXPECT_EQ(page.player.opening()->error(), "");

    waitFor(page.core->pause());
    host.refuses = true;
    emit page.core->failed("播放中断");
    runFor(100);
    host.refuses = false;
    EXPECT_FALSE(goesOn(1000)) << "somebody has paused it";
}

TEST(PlayerPage, PlaysOnUntilTheListEndsUnlessTheHostSwitches) {
    PlayerClient client;
    Page page(client);
    page.player.playlist = episodes({"a", "b"});
    int ends = 0;
    QObject::connect(&page.player, &PlayerParameters::playbackEnded, [&] { ++ends; });
    page.start();
    emit page.core->completedStream(true);
    client.clock.advance(300ms);
    EXPECT_EQ(page.player.episodes()->currentIndex(), 1);
    emit page.core->completedStream(true);
    client.clock.advance(300ms);
    EXPECT_EQ(ends, 1);

    page.player.hostSwitchesEpisodes = true;
    int wanted = -1;
    QObject::connect(&page.player, &PlayerParameters::episodeSwitchRequested,
                     [&](int index) { wanted = index; });
    page.player.playPreviousEpisode();
    EXPECT_EQ(wanted, 0);
    EXPECT_EQ(page.player.episodes()->currentIndex(), 1);

    page.player.initialEpisodeIndex = 1;
    page.player.playlist.append(QVariantMap{{"url", "http://a/last"}});
    emit page.player.parametersChanged();
    EXPECT_TRUE(waitUntil([&] { return page.player.episodes()->canPlayNext(); })) << "the host adds one";
}

TEST(PlayerPage, ANewPlayerStopsTheOneBefore) {
    PlayerClient client;
    Page first(client);
    first.start();
    first.core->reach(50s);
    {
        Page second(client);
        second.start();
        EXPECT_FALSE(first.player.isPlaying());
    }
    EXPECT_FALSE(first.player.isPlaying());
    first.core->takeCalls();
    first.core->isHostGone = true;
    first.player.togglePlaying();
    EXPECT_EQ(first.player.opening()->error(), "没有网络");
    first.core->isHostGone = false;
    first.player.retry();
    EXPECT_TRUE(first.player.isPlaying());
    EXPECT_TRUE(first.player.opening()->error().isEmpty());

    // Also one that was only about to begin.
    Page third(client);
    third.player.videoUrl = "slow";
    third.start();
    Page fourth(client);
    fourth.start();
    client.clock.advance(1s);
    EXPECT_FALSE(third.player.isPlaying());
    EXPECT_FALSE(third.player.opening()->isLoading());
}

TEST(PlayerPage, NoticesPlaybackThatHangsAfterTheWindowWasAway) {
    TestClock clock;
    PlayerCoreState playback{.playing = true, .position = 40s};
    std::vector<milliseconds> recovered;
    ResumeStallCheck check(
        clock, [&]() -> const PlayerCoreState& { return playback; },
        [&](milliseconds position) { recovered.push_back(position); });
    check.start();
    clock.advance(3s);
    playback.position += 3s;
    clock.advance(1min);
    EXPECT_TRUE(recovered.empty());
    check.start();
    clock.advance(1min);
    EXPECT_EQ(recovered, std::vector<milliseconds>{43s});
}

TEST(PlayerPage, QuickSeeksSettleOnce) {
    PlayerClient client;
    Page page(client);
    page.start();
    page.core->reach(50s);
    page.core->takeCalls();
    QList<double> settled;
    QObject::connect(&page.player, &PlayerParameters::seekSettled, [&](double at) { settled << at; });
    for (int press = 0; press < 3; ++press) {
        page.press(Qt::Key_Right);
        client.clock.advance(200ms);
    }
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"seek 60", "seek 70", "seek 80"}));
    EXPECT_EQ(page.player.seeking()->displayedPosition(), 80s);
    client.clock.advance(600ms);
    EXPECT_EQ(settled, QList<double>{80'000});
    page.core->reach(80100ms);
    EXPECT_EQ(page.player.seeking()->displayedPosition(), 80100ms);
    EXPECT_EQ(page.messages.last(), "快进10秒");

    // A key that is held seeks on, but pauses once.
    for (const auto key : {Qt::Key_Right, Qt::Key_Space})
        for (const bool isRepeated : {false, true})
            page.player.handleKeyEvent(key, 0, nullptr, isRepeated);
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"seek 90", "seek 100"}));
    EXPECT_FALSE(page.player.isPlaying());

    // Without the right to seek nothing is claimed.
    page.player.allowSeek = false;
    page.messages.clear();
    page.press(Qt::Key_Left);
    EXPECT_TRUE(page.messages.isEmpty());
    EXPECT_TRUE(page.core->takeCalls().isEmpty());
}

TEST(PlayerPage, ADragEndsThoughPlaybackWasPaused) {
    PlayerClient client;
    Page page(client);
    page.start();
    auto& gestures = *page.player.gestures();
    gestures.press(100, 100);
    gestures.move(150, 100);
    gestures.move(650, 100);
    EXPECT_TRUE(page.player.seeking()->isDragging());
    page.core->pause();
    gestures.release();
    EXPECT_FALSE(page.player.seeking()->isDragging());
    EXPECT_EQ(page.core->calls.last(), "seek 1200");
    EXPECT_EQ(page.player.seeking()->displayedPosition(), 20min);
}

TEST(PlayerPage, MutingKeepsTheVolume) {
    PlayerClient client;
    Page page(client);
    page.start();
    page.player.levels()->setVolume(0.8);
    page.press(Qt::Key_M, Qt::ControlModifier);
    EXPECT_EQ(page.core->state().volume, 0);
    EXPECT_EQ(page.player.levels()->shownVolume(), 0);
    page.press(Qt::Key_M, Qt::ControlModifier);
    EXPECT_EQ(page.core->state().volume, 0.8);
    page.press(Qt::Key_M, Qt::ControlModifier);
    page.press(Qt::Key_Up);
    EXPECT_NEAR(page.core->state().volume, 0.85, 1e-9);
    EXPECT_EQ(client.settings.volume(), 85);

    // The next start must not be silent, nor hardly to be heard.
    client.clock.advance(1min);
    for (int steps = 0; steps < 17; ++steps)
        page.press(Qt::Key_Down);
    EXPECT_NEAR(page.core->state().volume, 0, 1e-9);
    EXPECT_EQ(client.settings.volume(), 85);
}

TEST(PlayerPage, SharpensThePictureAsTheSettingsSay) {
    PlayerClient client;
    client.settings.setAnime4kType(2);
    Page page(client);
    page.start();
    const auto isTold = [&](const QString& text) {
        return waitUntil([&] { return page.messages.contains(text); });
    };
    EXPECT_TRUE(isTold("已应用 Anime4K: 效率(Lite)"));
    client.settings.setAnime4kType(3);
    client.settings.setAnime4kType(1);
    EXPECT_TRUE(isTold("已关闭 Anime4K"));
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"open film 0", "shaders 6", "shaders 0"}));

    client.settings.setAnime4kType(3);
    EXPECT_TRUE(isTold("已应用 Anime4K: 质量(Full)"));
    emit page.core->shadersRefused();
    EXPECT_EQ(client.settings.anime4kType(), 1);
    EXPECT_EQ(client.notices.text(), "应用 Anime4K 失败: 显卡驱动不支持，已关闭");
}

TEST(PlayerPage, ControlsComeAndGo) {
    PlayerClient client;
    Page page(client);
    page.start();
    auto& overlay = *page.player.overlay();
    client.clock.advance(3s);
    EXPECT_FALSE(overlay.isShown());
    overlay.showControls();
    client.clock.advance(2s);
    overlay.showControls();
    client.clock.advance(2s);
    EXPECT_TRUE(overlay.isShown());
    page.press(Qt::Key_Space);
    client.clock.advance(1min);
    EXPECT_TRUE(overlay.isShown());
    page.press(Qt::Key_Space);
    client.clock.advance(3s);
    EXPECT_FALSE(overlay.isShown());

    page.press(Qt::Key_L, Qt::ControlModifier);
    overlay.showControls();
    EXPECT_FALSE(overlay.isShown());
    page.player.gestures()->press(10, 10);
    page.player.gestures()->release();
    client.clock.advance(1s);
    EXPECT_TRUE(overlay.lockButton()->isShown());
    EXPECT_TRUE(page.player.isPlaying());
    overlay.toggleLock();
    EXPECT_TRUE(overlay.isShown());
}

TEST(PlayerPage, HoldingThePicturePlaysFasterForAWhile) {
    PlayerClient client;
    Page page(client);
    page.start();
    QList<double> told;
    QObject::connect(&page.player, &PlayerParameters::speedChanged, [&](double speed) { told << speed; });
    page.press(Qt::Key_4, Qt::ControlModifier);
    page.player.gestures()->press(500, 100);
    client.clock.advance(600ms);
    EXPECT_EQ(page.core->state().rate, 6);
    page.player.gestures()->release();
    EXPECT_EQ(page.core->state().rate, 2);
    EXPECT_EQ(told, QList<double>{2});
}

TEST(PlayerPage, ShowsOnlyLongWaits) {
    PlayerClient client;
    Page page(client);
    page.start();
    emit page.core->bufferingStream(true);
    client.clock.advance(500ms);
    emit page.core->bufferingStream(false);
    client.clock.advance(1s);
    EXPECT_FALSE(page.player.isBuffering());
    emit page.core->bufferingStream(true);
    client.clock.advance(600ms);
    EXPECT_TRUE(page.player.isBuffering());
}

} // namespace

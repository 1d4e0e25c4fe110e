#include "app/player/core/tests/test_media.h"
#include "app/player/page/room_player_handle.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "app/settings/loading_animation_provider.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <QQuickWindow>
#include <QtTest/QTest>
#include <gtest/gtest.h>

namespace {

/// A player without media that does at once what it is told, and remembers it.
class FakeCore : public BasePlayerCore {
public:
    Task<> open(MediaSource source) override {
        openingBefore.cancel();
        openingBefore = Completer<>();
        lastHeaders = source.headers;
        calls << QStringLiteral("open %1 %2").arg(source.url).arg(source.start.value_or(0ms) / 1s);
        reach(source.start.value_or(0ms));
        if (source.url.contains("slow"))
            co_await openingBefore.task();
        if (source.url.contains("broken"))
            throw Failure("没有这个文件");
        state_.duration = 100min;
        setPlaying(source.autoPlay);
    }
    Task<> play() override {
        if (isHostGone)
            throw Failure("没有网络");
        setPlaying(true);
        co_return;
    }
    Task<> pause() override {
        setPlaying(false);
        return readyTask();
    }
    Task<> seek(milliseconds position) override {
        calls << QStringLiteral("seek %1").arg(position / 1s);
        return readyTask();
    }
    Task<> setRate(double rate) override {
        state_.rate = rate;
        return readyTask();
    }
    Task<> setVolume(double volume) override {
        state_.volume = volume;
        return readyTask();
    }
    Task<> stop() override {
        calls << "stop";
        openingBefore.cancel();
        setPlaying(false);
        return readyTask();
    }
    Task<bool> reopenAt(milliseconds position) override {
        calls << QStringLiteral("reopen %1").arg(position / 1s);
        setPlaying(true);
        co_return true;
    }
    Task<> dispose() override { return readyTask(); }
    bool stablePlaybackReached() const override { return true; }
    QString displayName() const override { return "Fake"; }
    PlayerCoreFeatures features() const override { return {}; }
    MpvHandle* videoOutput() const override { return nullptr; }

    void reach(milliseconds position) {
        state_.position = position;
        emit positionStream(position);
    }
    void setPlaying(bool playing) {
        state_.playing = playing;
        emit playingStream(playing);
    }
    QStringList takeCalls() { return std::exchange(calls, {}); }

    QStringList calls;
    QMap<QString, QString> lastHeaders;
    bool isHostGone = false;

private:
    Completer<> openingBefore;
};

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

struct PlayerClient : TestClient {
    PlayerSettingsProvider& settings = context.get<PlayerSettingsProvider>();
};

QVariantList episodes(const QStringList& addresses) {
    QVariantList list;
    for (const QString& address : addresses)
        list << QVariantMap{{"name", "名字"}, {"url", address}};
    return list;
}

TEST(PlayerPage, OpensASourceWhereItWasLeft) {
    PlayerClient client;
    client.settings.setSkipIntroDuration(30);
    Page page(client);
    page.player.videoUrl = "https://me:secret@host/film.mp4";
    page.player.startPosition = 600'000;
    page.start();
    EXPECT_EQ(page.core->takeCalls(), QStringList{"open https://host/film.mp4 600"});
    EXPECT_EQ(page.core->lastHeaders.value("Authorization"), "Basic " + QByteArray("me:secret").toBase64());
    EXPECT_TRUE(page.core->lastHeaders.contains("User-Agent"));
    EXPECT_TRUE(page.player.opening()->isInitialized());
    EXPECT_EQ(page.messages, QStringList{"视频初始化完成"});

    // The next host hears nothing of this one's password.
    page.player.setProperty("startPosition", 0);
    page.player.setProperty("videoUrl", "https://other/film.mp4");
    client.clock.advance(1s);
    EXPECT_EQ(page.core->takeCalls(), (QStringList{"stop", "open https://other/film.mp4 30"}));
    EXPECT_FALSE(page.core->lastHeaders.contains("Authorization"));
    EXPECT_TRUE(page.messages.contains("已跳过片头 30 秒"));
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

TEST(PlayerPage, AnswersToKeysAndPointerAtOnce) {
    PlayerClient client;
    client.engine.rootContext()->setContextProperty("address", testMediaFolder() + "/film.mp4");
    const std::unique_ptr<QObject> object = client.create(R"(
        import Kivora.Player
        Window {
            property alias player: player
            width: 900; height: 500; visible: true
            VanteloVideoPlayer { id: player; anchors.fill: parent; videoUrl: address }
        })");
    auto* window = qobject_cast<QQuickWindow*>(object.get());
    ASSERT_TRUE(window);
    auto* player = object->property("player").value<VanteloVideoPlayerState*>();
    ASSERT_TRUE(waitUntil([&] {
        client.clock.advance(20ms);
        return player->opening()->isInitialized() && player->isPlaying();
    }));
    window->requestActivate();
    ASSERT_TRUE(waitUntil([&] { return window->isActive(); }));
    const auto becomes = [&](bool playing) {
        return waitUntil([&] { return player->isPlaying() == playing; });
    };
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(becomes(false));
    QTest::mouseDClick(window, Qt::LeftButton, {}, {450, 200});
    EXPECT_TRUE(becomes(true));

    client.clock.advance(4s);
    EXPECT_FALSE(player->overlay()->isShown());
    QTest::mouseMove(window, {460, 210});
    EXPECT_TRUE(waitUntil([&] { return player->overlay()->isShown(); }));
    // A click only hides them; in a room a stray one must not pause everybody.
    QTest::mouseClick(window, Qt::LeftButton, {}, {460, 210});
    client.clock.advance(1s);
    EXPECT_FALSE(player->overlay()->isShown());
    EXPECT_TRUE(player->isPlaying());

    // After its menus the keys are the player's again.
    QTest::mouseMove(window, {470, 215});
    EXPECT_TRUE(waitUntil([&] { return player->overlay()->isShown(); }));
    QTest::mouseClick(window, Qt::LeftButton, {}, {795, 475});
    auto* menu = window->activeFocusItem();
    EXPECT_NE(menu, player);
    QTest::keyClick(window, Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return window->activeFocusItem() == player; }));
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(becomes(false));
}

TEST(PlayerPage, SubtitlesComeFromHostsInAnyCharset) {
    QFile words(testMediaFolder() + "/gbk.srt");
    ASSERT_TRUE(words.open(QIODevice::WriteOnly));
    words.write("1\n00:00:00,000 --> 00:00:20,000\n\xC4\xE3\xBA\xC3\n");
    words.close();
    PlayerClient client;
    MediaHost host;
    for (const PlayerCore core : {PlayerCore::mediaKit, PlayerCore::fvp}) {
        client.settings.setPlayerCore(core);
        VanteloVideoPlayerState player;
        player.build(client.context);
        QStringList messages;
        QObject::connect(&player, &PlayerParameters::message, [&](const QString& text) { messages << text; });
        player.videoUrl = host.address("film.mp4");
        const auto subtitle = [](const QString& title, const QString& url) {
            return QVariantMap{{"title", title}, {"url", url}};
        };
        player.subtitles = {subtitle("中文", host.address("gbk.srt")),
                            // A room must not make this client read its own files.
                            subtitle("秘密", words.fileName()), subtitle("网页", host.address("film.m3u8"))};
        player.start();
        const bool isSingle = core == PlayerCore::fvp;
        EXPECT_TRUE(waitUntil([&] { return messages.contains("外部字幕加载完成: 1/3"); })) << int(core);
        EXPECT_EQ(messages.filter("从URL加载字幕失败").size(), isSingle ? 0 : 2);
        EXPECT_EQ(player.subtitleFiles()->selected(), 0);
        const auto chosen = [&] {
            QStringList labels;
            for (const QVariant& row : player.tracks()->subtitles())
                if (row.toMap()["isChosen"].toBool())
                    labels << row.toMap()["label"].toString();
            return labels;
        };
        EXPECT_TRUE(waitUntil([&] { return chosen() == QStringList{"中文"}; }));
        const Task<QVariant> text = player.videoOutput()->property("sub-text");
        EXPECT_EQ(waitFor(text).toString(), "你好");
        player.tracks()->chooseSubtitle("no");
        EXPECT_TRUE(waitUntil([&] { return chosen() == QStringList{"关闭"}; }));
    }
}

TEST(PlayerPage, TheNextEpisodeKeepsTheChosenTracks) {
    PlayerClient client;
    VanteloVideoPlayerState player;
    player.build(client.context);
    const QString film = testMediaFolder() + "/tracks.mkv";
    player.playlist = episodes({film, film});
    player.start();
    const auto runs = [&](auto condition) {
        return waitUntil([&] {
            client.clock.advance(20ms);
            return condition();
        });
    };
    const auto chosen = [](const QVariantList& rows) {
        for (const QVariant& row : rows)
            if (row.toMap()["isChosen"].toBool())
                return row.toMap()["id"].toString();
        return QString();
    };
    const auto shows = [&](const QString& audio, const QString& subtitle, const QString& words) {
        return runs([&] {
            const QVariantList sounds = player.tracks()->audio();
            if (chosen(sounds) != audio || chosen(player.tracks()->subtitles()) != subtitle)
                return false;
            const Task<QVariant> text = player.videoOutput()->property("sub-text");
            try {
                return waitFor(text).toString() == words;
            } catch (const Failure&) {
                // A track that has just been chosen has nothing to say yet.
                return false;
            }
        });
    };
    EXPECT_TRUE(runs([&] { return player.opening()->isInitialized() && player.isPlaying(); }));
    // Each list begins with "auto" and "none".
    EXPECT_EQ(player.tracks()->audio().size(), 5);
    EXPECT_EQ(player.tracks()->subtitles().size(), 7);
    player.tracks()->chooseAudio("3");
    player.tracks()->chooseSubtitle("4");
    EXPECT_TRUE(shows("3", "4", "4"));

    // A file of the person's own belongs to its episode alone.
    player.subtitleFiles()->addFromUrl(testMediaFolder() + "/words2.srt");
    EXPECT_TRUE(shows("3", "external:0", "2"));
    player.tracks()->chooseSubtitle("5");
    player.chooseNextEpisode();
    EXPECT_TRUE(runs([&] { return player.episodes()->currentIndex() == 1 && player.isPlaying(); }));
    EXPECT_TRUE(shows("3", "5", "5"));
    EXPECT_EQ(player.tracks()->subtitles().size(), 7);
    player.choosePreviousEpisode();
    EXPECT_TRUE(runs([&] { return player.episodes()->currentIndex() == 0 && player.isPlaying(); }));
    EXPECT_EQ(player.tracks()->subtitles().size(), 8);
}

TEST(PlayerPage, PlaysAFilmFromAHost) {
    PlayerClient client;
    MediaHost host;
    VanteloVideoPlayerState player;
    player.build(client.context);
    player.videoUrl = host.address("missing.mp4");
    QPointer<RoomPlayerHandle> handle;
    QObject::connect(&player, &PlayerParameters::playerCreated,
                     [&](RoomPlayerHandle* created) { handle = created; });
    player.start();
    EXPECT_TRUE(waitUntil([&] { return !player.opening()->error().isEmpty(); }));
    player.setProperty("startPosition", 5000);
    player.setProperty("videoUrl", host.address("film.mp4"));
    EXPECT_TRUE(waitUntil([&] { return player.opening()->isInitialized() && handle->position() > 5200ms; }));
    EXPECT_TRUE(player.opening()->error().isEmpty());
    EXPECT_NEAR(player.duration(), 20000, 300);
    waitFor(handle->pause());
    EXPECT_TRUE(waitUntil([&] { return !handle->isPlaying(); }));
    waitFor(handle->releaseCore());
    waitFor(handle->releaseCore());
}

} // namespace

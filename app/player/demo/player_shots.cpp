/*
 * Takes pictures of the player by operating it live. For each look, drawPlayer() sets language and
 * window size, opens the page and waits until the film has come far enough. Then drawStates() goes
 * through the controls with pointer, keys and direct calls, and drawOpenings() shows the page
 * while loading and after an error. The steps build on each other: each starts from the state the
 * one before left, and the waits give the interface time to follow.
 */
#include "app/player/demo/player_shots.h"

#include "app/core/locale_notifier.h"
#include "app/core/navigator.h"
#include "app/player/page/vantelo_video_player_state.h"

#include <QDir>
#include <QQuickWindow>
#include <QTcpServer>
#include <QtTest/QTest>

namespace {

// Searches depth first through the visual children, the item itself included, and gives null if no
// player is among them.
VanteloVideoPlayerState* findPlayer(QQuickItem* item) {
    if (auto* player = qobject_cast<VanteloVideoPlayerState*>(item))
        return player;
    for (QQuickItem* child : item->childItems())
        if (auto* player = findPlayer(child))
            return player;
    return nullptr;
}

/// One run of the player at one size, and its pictures.
struct Photographer {
    Clock& clock;
    QQuickWindow* window;
    QDir folder;
    QString prefix;

    Task<> take(QString name) {
        // Gives the interface time to settle before the picture. The file is named after look and
        // state, as in "wide-paused.png".
        co_await clock.wait(450ms);
        if (!window->grabWindow().save(folder.filePath(prefix + name + ".png")))
            throw Failure(folder.filePath(name) + " cannot be written");
    }
    // Takes fractions of the window. It moves twice, one pixel apart, so that a move arrives even
    // if the pointer already rests there: (0.5, 0.4) in 1280 by 820 goes to (640, 327), then (640,
    // 328).
    void movePointer(double x, double y) {
        QTest::mouseMove(window, QPoint(int(x * window->width()), int(y * window->height()) - 1));
        QTest::mouseMove(window, QPoint(int(x * window->width()), int(y * window->height())));
    }
};

// All three episodes are the same film. It starts at 21'000, shortly before the 22 s that
// drawPlayer() waits for, so the film has to be longer than that.
QVariantMap filmArguments(const QString& film) {
    QVariantList episodes;
    for (const char* name : {"黄昏", "夜航", "大结局"})
        episodes << QVariantMap{{"name", name}, {"url", film}};
    return {{"title", "山间来信"},
            {"playlist", episodes},
            {"showSyncButton", true},
            {"showChatToggle", true},
            {"viewerCount", 4},
            {"voiceControlsEnabled", true},
            {"isInVoiceCall", true},
            {"showDanmakuControls", true},
            {"danmakuStatusText", "320 条弹幕已加载"},
            {"startPosition", 21'000},
            {"startPositionEpisodeIndex", 0}};
}

Task<> drawStates(Photographer camera, VanteloVideoPlayerState* player) {
    camera.movePointer(0.5, 0.4);
    co_await camera.take("playing");
    player->togglePlaying();
    co_await camera.take("paused");
    // 62 pixels above the lower edge at any window height; with 820 that is a fraction of about
    // 0.924.
    camera.movePointer(0.7, 1 - 62.0 / camera.window->height());
    co_await camera.take("bar");
    player->togglePlaying();
    player->levels()->changeVolumeBy(-0.3);
    co_await camera.take("volume");
    // The player gets a pointer to this local object, so the pointer is taken back below before
    // this coroutine ends.
    PlaybackQualityState quality;
    quality.setValue(
        {.hasSource = true, .choice = "2k", .currentResolution = "4K", .offered = {"4k", "super", "high"}});
    player->qualityState = &quality;
    // Assigning the member tells nobody, so the signal is emitted by hand, here and when the
    // pointer is taken back.
    emit player->parametersChanged();
    for (int page = 0; page < 3; ++page) {
        // The first page is chosen before the panel opens. The panel then stays open, and the
        // later rounds only change its page.
        player->panels()->setProperty("settingsPage", page);
        if (page == 0)
            player->panels()->toggleSettingsPanel();
        co_await camera.take(QStringLiteral("settings-%1").arg(page));
    }
    player->panels()->toggleEpisodePanel();
    co_await camera.take("episodes");
    player->panels()->close();
    co_await camera.clock.wait(300ms);
    // The quality sheet is drawn only in fullscreen. Escape closes it again, and the wait lets it
    // go before the next step.
    if (player->isFullscreen()) {
        player->openQualitySheet();
        co_await camera.take("quality");
        QTest::keyClick(camera.window, Qt::Key_Escape);
        co_await camera.clock.wait(500ms);
    }
    player->qualityState = nullptr;
    emit player->parametersChanged();
    // A press and a tap 10 ms later make one skip forward.
    player->seeking()->forward()->start(10s);
    co_await camera.clock.wait(10ms);
    player->seeking()->forward()->tap();
    co_await camera.clock.wait(150ms);
    // Grabbed directly, 150 ms after the tap, because take() would wait another 450 ms and could
    // miss what shows only briefly.
    camera.window->grabWindow().save(camera.folder.filePath(camera.prefix + "seek.png"));
    // Four seconds without input, for the picture in which the controls are hidden.
    co_await camera.clock.wait(4s);
    camera.window->grabWindow().save(camera.folder.filePath(camera.prefix + "hidden.png"));
    player->overlay()->toggleShortcutHelp();
    co_await camera.take("help");
    // The second call closes the help, so it does not stay open for what follows.
    player->overlay()->toggleShortcutHelp();
}

/// A host that never answers, and one that is not there.
Task<> drawOpenings(Photographer camera, Navigator* navigator) {
    // The system picks a free port. The server has to live through the whole loop: connections to
    // it are established but get no answer, which keeps the page loading.
    QTcpServer silent;
    silent.listen(QHostAddress::LocalHost);
    const std::pair<QString, quint16> hosts[] = {{"loading", silent.serverPort()}, {"error", 1}};
    for (const auto& [name, port] : hosts) {
        const QVariantMap video{{"title", "山间来信"},
                                {"videoUrl", QStringLiteral("http://127.0.0.1:%1/film.mp4").arg(port)}};
        navigator->show("VanteloVideoPlayer", {{"video", video}});
        co_await camera.clock.wait(1500ms);
        co_await camera.take(name);
        navigator->closeAll();
        co_await camera.clock.wait(600ms);
    }
}

} // namespace

// Client and window are kept as pointers across many waits and must outlive the task.
Task<> drawPlayer(DemoClient* client, QQuickWindow* window, QString film, QString folder) {
    QDir().mkpath(folder);
    auto& clock = client->context.get<Clock>();
    auto& navigator = client->context.get<Navigator>();
    auto& language = client->context.get<LocaleNotifier>();
    struct Look {
        const char* name;
        QSize size;
        bool isFullscreen;
        const char* locale;
    };
    const Look looks[] = {{"wide", {1280, 820}, false, "zh_CN"},
                          {"narrow", {420, 820}, false, "zh_CN"},
                          {"full", {1600, 900}, true, "zh_CN"},
                          {"english", {1280, 820}, false, "en_US"}};
    for (const Look& look : looks) {
        language.setLocale(look.locale);
        window->resize(look.size);
        Photographer camera{clock, window, QDir(folder), QString(look.name) + '-'};
        navigator.show("VanteloVideoPlayer", {{"video", filmArguments(film)}});
        co_await clock.wait(200ms);
        VanteloVideoPlayerState* player = findPlayer(window->contentItem());
        // Looks every 50 ms whether playback has reached 22 s. Without a player the loop is
        // skipped and the failure below is thrown.
        while (player && player->seeking()->displayedPosition() < 22s)
            co_await clock.wait(50ms);
        if (!player)
            throw Failure("The player cannot be shown");
        if (look.isFullscreen)
            player->toggleFullscreen();
        // Set again because switching to fullscreen may have changed the size.
        window->resize(look.size);
        co_await drawStates(camera, player);
        // Undone before the page closes, or the next look would begin in fullscreen.
        if (look.isFullscreen)
            player->toggleFullscreen();
        navigator.closeAll();
        co_await clock.wait(600ms);
        co_await drawOpenings(camera, &navigator);
    }
}

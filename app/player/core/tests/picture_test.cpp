/*
 * Shows films in a real window and reads pixels back to see whether the picture appears, follows
 * changes and survives its window or player. Screen holds the window and the item, the fixture
 * makes cores with an opened film, and a test joins them by handing videoOutput() to the item. Red
 * above blue proves that the film is drawn, and a growing position proves that the player runs on.
 * OpenGL has to be chosen before the first window is drawn, so the suite does it once at its
 * start.
 */
#include "app/player/core/base_player_core.h"
#include "app/player/core/tests/sound_service.h"
#include "app/player/core/tests/test_media.h"
#include "platform/mpv/mpv_handle.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/wait_for.h"

#include <QOpenGLContext>
#include <QProcess>
#include <QQuickWindow>
#include <QScreen>
#include <QTemporaryFile>
#include <QtQuick/private/qquickrectangle_p.h>

#include <gtest/gtest.h>

namespace {

struct Screen {
    Screen() {
        window->resize(320, 180);
        // This sets the visual parent alone. The item still belongs to its unique_ptr, so the
        // window does not delete it.
        item->setParentItem(window->contentItem());
        item->setSize(QSizeF(320, 180));
        window->show();
    }
    /// The film has a red upper and a blue lower half.
    bool showsFilm() {
        // Each try draws the window anew and reads it back, since the first pictures may come
        // late.
        return waitUntil([this] {
            const QImage picture = window->grabWindow();
            // Both points lie in the middle column, 50 pixels above and below the border at y =
            // 90. A test that moves or resizes the item must keep them inside the right halves.
            // The bounds leave room for the small colour errors of video.
            const QColor top = picture.pixelColor(160, 40);
            const QColor bottom = picture.pixelColor(160, 140);
            return top.red() > 200 && top.blue() < 60 && bottom.blue() > 200 && bottom.red() < 60;
        });
    }

    // Members go in reverse order, so the item is destroyed before the window that shows it.
    std::unique_ptr<QQuickWindow> window = std::make_unique<QQuickWindow>();
    std::unique_ptr<MpvVideoItem> item = std::make_unique<MpvVideoItem>();
};

class Picture : public testing::Test {
protected:
    static void SetUpTestSuite() { QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL); }

    // Returns once the film is open. The clock belongs to the fixture and so outlives a core held
    // by a test body.
    std::unique_ptr<BasePlayerCore> play(PlayerCore kind) {
        auto core = createPlayerCore(kind, clock);
        waitFor(core->open({film}));
        return core;
    }
    // Measures from the position at the call: from 3 s the film has to pass 3.2 s. It needs some
    // film left to play.
    static bool goesOn(const BasePlayerCore& core) {
        const milliseconds now = core.state().position;
        return waitUntil([&] { return core.state().position > now + 200ms; });
    }

    const QString film = testMediaFolder() + "/film.mp4";
    SystemClock clock;
};

TEST_F(Picture, FollowsThePlayerAndMovesWithoutAPause) {
    Screen screen;
    const auto first = play(PlayerCore::mediaKit);
    screen.item->setPlayer(first->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    // It has no size, but it does not clip its children, so the item stays visible at the same
    // place.
    QQuickItem elsewhere(screen.window->contentItem());
    const milliseconds before = first->state().position;
    screen.item->setParentItem(&elsewhere);
    EXPECT_TRUE(screen.showsFilm());
    // A player that was started again for the new parent would be back near 0.
    EXPECT_GE(first->state().position, before);
    // The item goes back before elsewhere is destroyed, which would leave it without a parent.
    screen.item->setParentItem(screen.window->contentItem());

    const auto second = play(PlayerCore::videoPlayer);
    screen.item->setPlayer(second->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    EXPECT_TRUE(goesOn(*first));
}

/// As on Wayland and with some drivers elsewhere. A program keeps to one way, so this test starts itself
/// again.
TEST_F(Picture, IsThereWhereWindowsAreDrawnThroughEgl) {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // The variable is set in the second process, which therefore goes on to the real test instead
    // of starting a third.
    if (!environment.contains("QT_XCB_GL_INTEGRATION")) {
        environment.insert("QT_XCB_GL_INTEGRATION", "xcb_egl");
        QProcess itself;
        itself.setProcessEnvironment(environment);
        itself.setProcessChannelMode(QProcess::MergedChannels);
        // The pattern takes tests whose name ends in Egl, which is this one.
        itself.start(QCoreApplication::applicationFilePath(), {"--gtest_filter=*Egl"});
        itself.waitForFinished();
        EXPECT_EQ(itself.exitCode(), 0) << itself.readAll().toStdString();
        return;
    }
    Screen screen;
    const auto core = play(PlayerCore::mediaKit);
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    EXPECT_TRUE(goesOn(*core));
    // Asked for after a picture was drawn, because the context exists only once the window has
    // been rendered.
    const auto* const openGl = static_cast<QOpenGLContext*>(screen.window->rendererInterface()->getResource(
        screen.window.get(), QSGRendererInterface::OpenGLContextResource));
    // The interface is null for a context that was not made through EGL, so this proves that the
    // variable took effect.
    EXPECT_TRUE(openGl->nativeInterface<QNativeInterface::QEGLContext>());
}

TEST_F(Picture, TouchesNothingBesideIt) {
    Screen screen;
    screen.window->resize(600, 400);
    screen.window->setColor(Qt::white);
    // The item now covers x from 150 to 469 and y from 60 to 239. The points (160, 70) and (460,
    // 230) lie just inside opposite corners, the four points below just outside the edges.
    screen.item->setPosition({150, 60});
    const auto core = play(PlayerCore::mediaKit);
    screen.item->setPlayer(core->videoOutput());
    QImage picture;
    EXPECT_TRUE(waitUntil([&] {
        // Kept outside the lambda, so that the checks below look at the same frame that ended the
        // wait.
        picture = screen.window->grabWindow();
        return picture.pixelColor(160, 70).red() > 200 && picture.pixelColor(160, 70).blue() < 60;
    }));
    EXPECT_GT(picture.pixelColor(460, 230).blue(), 200);
    EXPECT_LT(picture.pixelColor(460, 230).red(), 60);
    for (const QPoint beside : {QPoint(140, 150), QPoint(480, 150), QPoint(300, 50), QPoint(300, 250)})
        EXPECT_EQ(picture.pixelColor(beside), QColor(Qt::white)) << beside.x() << ", " << beside.y();
}

TEST_F(Picture, ChangesWithoutTheRestOfTheWindow) {
    Screen screen;
    screen.window->resize(400, 240);
    // The item is 60 pixels higher than the film, which leaves bars of 30 above and below. The
    // film's middle moves to y = 120, so the points of showsFilm() still lie in the right halves.
    screen.item->setSize(QSizeF(320, 240));
    screen.window->setColor(Qt::white);
    // Made after the item under the same parent, so it is drawn above the film. Its middle is at
    // (210, 80), in the red half.
    QQuickRectangle badge(screen.window->contentItem());
    badge.setPosition({200, 70});
    badge.setSize({20, 20});
    badge.setColor(Qt::green);
    const auto core = play(PlayerCore::mediaKit);
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    // Lets frames left over from the start pass before the count begins.
    runFor(200);

    int frames = 0;
    // The window as receiver makes the count run in its thread, even if frames are swapped in a
    // render thread.
    QObject::connect(screen.window.get(), &QQuickWindow::frameSwapped, screen.window.get(),
                     [&] { ++frames; });
    core->videoOutput()->setProperty("brightness", -100);
    QImage shown;
    EXPECT_TRUE(waitUntil([&] {
        // Reads what the screen shows. The window's own grabWindow() would draw a frame and so
        // hide whether the picture changed by itself.
        shown = screen.window->screen()->grabWindow(screen.window->winId()).toImage();
        return shown.pixelColor(160, 40).red() < 100;
    }));
    // The film runs on meanwhile, and its pictures must not make the window draw along with them.
    EXPECT_LT(frames, 3);
    EXPECT_EQ(shown.pixelColor(210, 80), QColor(Qt::green));
    EXPECT_EQ(shown.pixelColor(160, 10), QColor(Qt::black));
    EXPECT_EQ(shown.pixelColor(350, 90), QColor(Qt::white));
}

TEST_F(Picture, ThatTakesLongToDrawLeavesTheWindowItsTurn) {
    Screen screen;
    const auto core = play(PlayerCore::mediaKit);
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    QTemporaryFile slow;
    ASSERT_TRUE(slow.open());
    // Costs 8000 sines per pixel but changes nothing one can see: the sum stays below 8000, and
    // times 1e-9 that is less than 0.00001. Adding it to the result keeps the loop from being
    // optimised away.
    slow.write(R"(//!HOOK MAIN
//!BIND HOOKED
vec4 hook() {
    float sum = 0.0;
    for (int i = 0; i < 8000; i++)
        sum += sin(float(i) + HOOKED_pos.x);
    return HOOKED_tex(HOOKED_pos) + sum * 1e-9;
}
)");
    // Writes out what is still buffered, so that the whole shader can be read. The file itself
    // stays until slow is destroyed.
    slow.close();
    waitFor(core->setShaders({slow.fileName()}));
    runFor(1000);
    int frames = 0;
    QObject::connect(screen.window.get(), &QQuickWindow::frameSwapped, screen.window.get(),
                     [&] { ++frames; });
    for (int wanted = 1; wanted <= 5; ++wanted) {
        // One request at a time, because several calls of update() may be merged into one frame.
        screen.window->update();
        EXPECT_TRUE(waitUntil([&] { return frames >= wanted; }));
    }
    EXPECT_LT(core->state().position, 16s) << "the window had to wait for the end of the film";
}

TEST_F(Picture, HasSubtitlesOfItsOwnSize) {
    Screen screen;
    const auto core = play(PlayerCore::mediaKit);
    waitFor(core->open({testMediaFolder() + "/tracks.mkv"}));
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    core->videoOutput()->setProperty("sid", "1");
    // Counts the rows with at least one clearly green pixel. The film is red and blue, so such
    // pixels belong to the letters. The break leaves the row at its first hit, so that a wide line
    // of text counts no more than a narrow one.
    const auto letterHeight = [&] {
        const QImage picture = screen.window->grabWindow();
        int lines = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                if (qGreen(picture.pixel(x, y)) > 100) {
                    ++lines;
                    break;
                }
        return lines;
    };
    ASSERT_TRUE(waitUntil([&] { return letterHeight() > 4; }));
    const int height = letterHeight();
    // As beside a chat, where the player is much higher than the film.
    screen.window->resize(320, 540);
    // Three times the height at the same width leaves the film's size as it was. Letters that
    // followed the item's height would be three times as high.
    screen.item->setSize(QSizeF(320, 540));
    // A fixed time, since a wait for the old height could succeed before the new size was drawn.
    runFor(500);
    EXPECT_NEAR(letterHeight(), height, 2);
}

TEST_F(Picture, ComesBackWithItsWindow) {
    Screen screen;
    const auto core = play(PlayerCore::mediaKit);
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    // Without these two the window may keep its scene and context while closed, and nothing would
    // have to be made anew.
    screen.window->setPersistentSceneGraph(false);
    screen.window->setPersistentGraphics(false);
    screen.window->close();
    EXPECT_TRUE(goesOn(*core));
    screen.window->show();
    EXPECT_TRUE(screen.showsFilm());
}

TEST_F(Picture, AStreamThatBeganWithoutOneDoesNotLeapAhead) {
    MediaHost host;
    const auto core = createPlayerCore(PlayerCore::mediaKit, clock);
    waitFor(core->open({host.address("film.m3u8")}));
    ASSERT_TRUE(waitUntil([&] { return core->state().position > 1s; }));
    runFor(500);
    Screen screen;
    screen.item->setPlayer(core->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    // The film was a little beyond 1.5 s when the item came. Pictures skipped to catch up would
    // show as a leap.
    EXPECT_LT(core->state().position, 10s);
    EXPECT_TRUE(goesOn(*core));
}

TEST_F(Picture, AWindowDoesNotWaitForAPlayerThatHangs) {
    SoundService sound;
    Screen screen;
    const auto first = play(PlayerCore::mediaKit);
    screen.item->setPlayer(first->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
    sound.hang(true);
    // The task is not awaited, as the player is meant to hang here.
    first->pause();
    runFor(300);
    const milliseconds before = clock.elapsed();
    screen.item->setPlayer(nullptr);
    // Drawing a frame makes the window really let go of the picture, which must not wait for the
    // player.
    screen.window->grabWindow();
    EXPECT_LT(clock.elapsed() - before, 1s);
    sound.hang(false);
    screen.item->setPlayer(first->videoOutput());
    EXPECT_TRUE(screen.showsFilm());
}

TEST_F(Picture, EndsInAnyOrder) {
    for (const std::string order : {"window, item, core", "core, item, window", "item, core, window"}) {
        SCOPED_TRACE(order);
        Screen screen;
        auto core = play(PlayerCore::mediaKit);
        screen.item->setPlayer(core->videoOutput());
        EXPECT_TRUE(screen.showsFilm());
        // The lambdas hold references, so they reset the very pointers of this round. What is left
        // at the end of the round is empty.
        std::map<std::string, std::function<void()>> end{{"window", [&] { screen.window.reset(); }},
                                                         {"item", [&] { screen.item.reset(); }},
                                                         {"core", [&] { core.reset(); }}};
        for (const QString& part : QString::fromStdString(order).split(", ")) {
            end[part.toStdString()]();
            // Delivers queued events between the steps, while one part is gone and the others
            // still live.
            QCoreApplication::processEvents();
        }
    }
}

} // namespace

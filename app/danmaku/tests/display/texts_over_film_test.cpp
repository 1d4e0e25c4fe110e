#include "app/danmaku/flying_text_layer.h"
#include "app/player/core/base_player_core.h"
#include "app/player/core/tests/test_media.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QScreen>
#include <gtest/gtest.h>

namespace {

/// One line, half of it in the black above the picture.
struct OneLine : FlyingTextLayer {
    OneLine() {
        clock.start();
        addSheet(0, {{.text = "■■■■", .size = 30, .end = 60, .speed = 20, .y = 5}}, {.stroke = 0});
    }
    double now() const override { return double(clock.elapsed()) / 1000; }
    double pace() const override { return 1; }
    bool hasTexts() const override { return true; }

    QElapsedTimer clock;
};

/// How far from the left the line begins, at this height.
int lineBegin(const QQuickWindow& window, int y) {
    const QImage shown = window.screen()->grabWindow(window.winId()).toImage();
    for (int x = 0; x < shown.width(); ++x)
        if (qGreen(shown.pixel(x, y)) > 200)
            return x;
    return shown.width();
}

} // namespace

TEST(TextsOverFilm, MoveWithItsPicturesAndWithoutTheRestOfTheWindow) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    const QString film = testMediaFolder() + "/film.mp4";
    SystemClock clock;
    QQuickWindow window;
    window.resize(400, 240);
    MpvVideoItem picture;
    picture.setParentItem(window.contentItem());
    picture.setSize({320, 240});
    OneLine line;
    line.setParentItem(window.contentItem());
    line.setSize({320, 240});
    line.setFilm(&picture);
    window.show();
    const auto core = createPlayerCore(PlayerCore::mediaKit, clock);
    picture.setPlayer(core->videoOutput());
    waitFor(core->open({film}));
    // Thirty pictures a second.
    core->setRate(3);
    ASSERT_TRUE(waitUntil([&] { return picture.isCarrying() && lineBegin(window, 35) < 300; }));
    runFor(300);

    int frames = 0;
    QObject::connect(&window, &QQuickWindow::frameSwapped, &window, [&] { ++frames; });
    const int before = lineBegin(window, 35);
    runFor(1000);
    EXPECT_LT(frames, 8);
    const int after = lineBegin(window, 35);
    EXPECT_NEAR(before - after, 20, 6);
    EXPECT_NEAR(lineBegin(window, 25), after, 2) << "beside the picture as well";

    waitFor(core->pause());
    runFor(500);
    EXPECT_LT(lineBegin(window, 35), after - 5) << "it goes on without the film";
}

#include "app/player/page/desktop_mini_window.h"
#include "app/ui/window/initial_window_size.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QProcess>
#include <gtest/gtest.h>

namespace {

/// A window on a desktop that really has a window manager.
struct MiniWindowTest : testing::Test {
    void SetUp() override {
        manager.start("openbox", {"--sm-disable"});
        window->setFlags(Qt::Window | Qt::FramelessWindowHint);
        client.desktop.manage(window.get());
        window->show();
        free = window->size();
        // It is there once it maximises a window.
        const auto isMaximized = [&] { return window->width() > free.width(); };
        for (int tries = 0; tries < 50 && !isMaximized(); ++tries) {
            window->setWindowStates(Qt::WindowNoState);
            window->setWindowStates(Qt::WindowMaximized);
            waitUntil(isMaximized, 200);
        }
        ASSERT_TRUE(isMaximized());
    }
    void TearDown() override {
        manager.terminate();
        manager.waitForFinished();
    }
    template <class Condition> bool runs(Condition condition) {
        return waitUntil([&] {
            client.clock.advance(2ms);
            return condition();
        });
    }

    TestClient client;
    QProcess manager;
    std::unique_ptr<QQuickWindow> window = std::make_unique<QQuickWindow>();
    DesktopMiniWindow& mini = DesktopMiniWindow::of(client.context);
    QSize free;
};

TEST_F(MiniWindowTest, ComesAndGoes) {
    mini.enter({1920, 1080});
    EXPECT_TRUE(runs([&] { return mini.isActive() && window->size() == QSize(480, 270); }));
    EXPECT_TRUE(client.desktop.isMini());
    // Whoever resizes it keeps the shape of the film.
    window->resize(640, 300);
    EXPECT_TRUE(runs([&] { return window->size() == QSize(640, 360); }));
    mini.follow({1440, 1080});
    EXPECT_TRUE(runs([&] { return window->size() == QSize(480, 360); }));
    client.clock.advance(5s);
    EXPECT_FALSE(loadSavedWindowSize(client.preferences)) << "the next start is no mini window";

    mini.exit();
    EXPECT_TRUE(runs([&] { return window->width() > free.width(); })) << "it was maximised";
    client.desktop.toggleMaximized();
    EXPECT_TRUE(runs([&] { return window->size() == free; }));
}

TEST_F(MiniWindowTest, IsNoneWhenTheFilmGoesOnTheWay) {
    mini.enter({1920, 1080});
    mini.exit();
    EXPECT_TRUE(runs([&] { return window->width() < free.width() + 1; })) << "it was on its way";
    EXPECT_TRUE(runs([&] { return window->width() > free.width(); })) << "it was maximised";
    EXPECT_FALSE(mini.isActive());
    EXPECT_FALSE(client.desktop.isMini());
}

TEST_F(MiniWindowTest, IsNoneWhenTheWindowGoesOnTheWay) {
    mini.enter({1920, 1080});
    window.reset();
    client.clock.advance(1s);
    EXPECT_FALSE(mini.isActive());
    EXPECT_FALSE(client.desktop.isMini());
}

} // namespace

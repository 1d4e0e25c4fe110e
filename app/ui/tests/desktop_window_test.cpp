#include "app/ui/window/initial_window_size.h"
#include "tests/support/test_client.h"

#include <QSignalSpy>
#include <gtest/gtest.h>

TEST(InitialWindowSizeTest, FitsTheScreen) {
    const struct {
        QSizeF screen;
        std::optional<QSizeF> saved;
        QSizeF size;
    } cases[] = {
        {{1920, 1040}, {}, {1280, 820}},
        {{1024, 700}, {}, {976, 652}},
        {{600, 400}, {}, {640, 480}},
        {{1366, 728}, {}, {1280, 680}},
        {{1440, 860}, QSizeF(1000, 600), {1000, 600}},
        {{1440, 860}, QSizeF(1500, 900), {1280, 812}},
        {{1440, 860}, QSizeF(350, 600), {1280, 812}},
    };
    for (const auto& [screen, saved, size] : cases)
        EXPECT_EQ(computeInitialWindowSize(screen, saved), size) << screen.width();
}

TEST(DesktopWindowTest, KeepsTheLastSizeOfTheFreeWindow) {
    TestClient client;
    EXPECT_FALSE(loadSavedWindowSize(client.preferences));
    QQuickWindow window;
    client.desktop.manage(&window);
    client.clock.advance(2s);
    for (int width = 500; width <= 600; width += 10) {
        window.resize(width, 400);
        client.clock.advance(250ms);
    }
    client.clock.advance(1s);
    EXPECT_EQ(loadSavedWindowSize(client.preferences), QSizeF(600, 400));

    window.setWindowStates(Qt::WindowMaximized);
    window.resize(700, 500);
    client.clock.advance(2s);
    EXPECT_TRUE(client.desktop.isMaximized());
    EXPECT_EQ(loadSavedWindowSize(client.preferences), QSizeF(600, 400));
}

TEST(DesktopWindowTest, TheTitleBarGoesInEitherFullScreen) {
    TestClient client;
    QQuickWindow window;
    client.desktop.manage(&window);
    EXPECT_EQ(client.desktop.topInset(), 32);
    client.desktop.setFullscreenFlag(true);
    EXPECT_EQ(client.desktop.topInset(), 0);
    client.desktop.setFullscreenFlag(false);
    client.desktop.setFullScreen(true);
    EXPECT_EQ(client.desktop.topInset(), 0);
    client.desktop.setFullScreen(false);
    EXPECT_EQ(client.desktop.topInset(), 32);
}

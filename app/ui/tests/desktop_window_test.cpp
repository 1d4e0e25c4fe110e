#include "app/ui/window/initial_window_size.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QSignalSpy>
#include <QTest>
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

TEST(DesktopWindowTest, NoRowStaysLitWhereAFingerHasScrolled) {
    TestClient client;
    const auto root = client.create(R"(
        import QtQuick.Templates as T
        Window {
            id: window
            width: 400; height: 300; visible: true
            property int lit: 0
            ListView {
                id: list
                x: 50; width: 350; height: 300
                model: 100
                cacheBuffer: 4000
                delegate: T.AbstractButton {
                    width: 350; height: 40; hoverEnabled: true
                    onHoveredChanged: window.lit += hovered ? 1 : -1
                }
            }
            property alias isMoving: list.moving
        })");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    client.desktop.manage(window);
    window->resize(400, 300);
    ASSERT_TRUE(QTest::qWaitForWindowExposed(window));
    QTest::mouseMove(window, {20, 100});
    runFor(50);
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    QTest::touchEvent(window, screen.get()).press(0, {200, 250});
    for (int y = 240; y >= 80; y -= 20) {
        runFor(16);
        QTest::touchEvent(window, screen.get()).move(0, {200, y});
    }
    QTest::touchEvent(window, screen.get()).release(0, {200, 80});
    EXPECT_TRUE(waitUntil(
        [&] { return !window->property("isMoving").toBool() && window->property("lit").toInt() == 0; }));
}

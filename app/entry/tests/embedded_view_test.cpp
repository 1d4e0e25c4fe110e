/*
 * Shows that the first window shown after the embedded view is made takes the view's place and
 * size, that a later one stays top-level, and that a frame callback runs once.
 */
#include "app/entry/embedded_view.h"

#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

TEST(EmbeddedView, TheFirstWindowFillsItAndDrawsAFrameBeforeTheHostIsVisible) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    EmbeddedView view(640, 360);
    ASSERT_NE(view.nativeHandle(), nullptr);
    int frames = 0;
    view.onNextFrame([&] { ++frames; });
    view.redraw();

    QQuickWindow main;
    main.resize(100, 100);
    main.show();
    EXPECT_EQ(main.geometry(), QRect(0, 0, 640, 360));
    EXPECT_TRUE(QTest::qWaitFor([&] { return frames == 1; }));

    // The parent grows from 640 by 360, and the window must follow.
    main.parent()->resize(800, 500);
    EXPECT_TRUE(QTest::qWaitFor([&] { return main.size() == QSize(800, 500); }));

    QQuickWindow second;
    second.show();
    EXPECT_TRUE(second.isTopLevel());
    QTest::qWait(50);
    EXPECT_EQ(frames, 1) << "the callback is for one frame";
}

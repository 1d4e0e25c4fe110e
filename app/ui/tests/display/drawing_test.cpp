#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

// Drawn by a graphics card, or what stands in for one: drawing in software differs where these failed.

namespace {

QImage pictureOf(QObject* window) {
    auto* shown = qobject_cast<QQuickWindow*>(window);
    EXPECT_TRUE(QTest::qWaitForWindowExposed(shown));
    return shown->grabWindow();
}

} // namespace

TEST(Drawing, ReactionsFloatWithTheirShadows) {
    TestClient client;
    const auto window = client.create(R"(Window {
        width: 200; height: 200; visible: true; color: "white"
        FloatingReactions { id: reactions }
        FloatingReactionLayer { anchors.fill: parent; reactions: reactions }
        Component.onCompleted: {
            for (const emoji of ["❤️", "😂", "👍", "🎉", "🔥", "😭"])
                for (let i = 0; i < 3; ++i)
                    reactions.add(emoji, 100, 0, 2000)
        }
    })");
    const auto isColourful = [&] {
        const QImage picture = pictureOf(window.get());
        int coloured = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                coloured += picture.pixelColor(x, y).hsvSaturation() > 128;
        return coloured > 100;
    };
    EXPECT_TRUE(waitUntil(isColourful));
    EXPECT_TRUE(waitUntil([&] { return !isColourful(); }));
}

TEST(Drawing, ACardCutsItsCoverOffAtTheCorners) {
    TestClient client;
    const auto window = client.create(R"(Window {
        width: 100; height: 100; visible: true; color: "white"
        SurfaceCard { width: 100; height: 100; padding: 0; Rectangle { color: "#ff0000" } }
    })");
    const QImage picture = pictureOf(window.get());
    EXPECT_EQ(picture.pixelColor(1, 1), QColor(Qt::white));
    EXPECT_EQ(picture.pixelColor(98, 98), QColor(Qt::white));
    EXPECT_EQ(picture.pixelColor(50, 1), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(50, 50), QColor(Qt::red));
}

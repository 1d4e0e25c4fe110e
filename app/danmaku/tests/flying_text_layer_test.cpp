#include "app/danmaku/room_bullet_layer.h"

#include <QCoreApplication>
#include <QQuickWindow>
#include <gtest/gtest.h>

namespace {

struct MovingLayer : FlyingTextLayer {
    double now() const override { return 0; }
    double pace() const override { return 1; }
    bool hasTexts() const override { return true; }
    void prepare(double) override { ++frames; }
    using FlyingTextLayer::wake;

    int frames = 0;
};

struct Bullets : RoomBulletLayer {
    using RoomBulletLayer::hasSheet;
};

} // namespace

TEST(FlyingTextLayer, MayLeaveItsWindowWhileAFrameIsOnItsWay) {
    QQuickWindow window;
    MovingLayer layer;
    layer.setParentItem(window.contentItem());
    emit window.frameSwapped();
    layer.setParentItem(nullptr);
    QCoreApplication::processEvents();
    EXPECT_FALSE(layer.window());
}

TEST(FlyingTextLayer, SleepsWhileNobodySeesIt) {
    QQuickWindow window;
    MovingLayer layer;
    layer.setParentItem(window.contentItem());
    layer.setVisible(false);
    layer.wake();
    EXPECT_EQ(layer.frames, 0);
    layer.setVisible(true);
    EXPECT_EQ(layer.frames, 1);
}

TEST(FlyingText, KeepsItsEndOnASharpScreen) {
    const FlyingText longest{.text = QString("哈").repeated(100), .size = 24};
    for (const double scale : {1.0, 2.0}) {
        const TextSheet sheet = drawTexts({{.text = "短"}, longest}, QFont(), {}, scale);
        double width = 0;
        for (const auto& [text, part, source] : sheet.pieces) {
            EXPECT_TRUE(QRectF(sheet.image.rect()).contains(source));
            width += text == 1 ? part.width() : 0;
        }
        EXPECT_EQ(width, sheet.sizes[1].width());
        EXPECT_GT(width, 2000);
        const QImage end = sheet.image.copy(sheet.pieces.back().source.toRect());
        const int letter = int(20 * scale);
        const QImage last = end.copy(end.width() - letter, 0, letter, end.height());
        QImage empty(last.size(), last.format());
        empty.fill(Qt::transparent);
        EXPECT_NE(last, empty);
    }
}

TEST(RoomBullets, NoMoreFlyThanThePictureHasRoomFor) {
    QQuickWindow window;
    Bullets layer;
    layer.setParentItem(window.contentItem());
    layer.setSize({800, 450});
    layer.setProperty("freeTo", 400);
    for (int line = 0; line < 3000; ++line)
        layer.spawnRoomBullet("刷屏");
    int flying = 0;
    for (int line = 1; line <= 3000; ++line)
        flying += layer.hasSheet(line);
    EXPECT_GT(flying, 5);
    EXPECT_LT(flying, 25);
}

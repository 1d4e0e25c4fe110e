#include "app/danmaku/flying_text_layer.h"

#include <QCoreApplication>
#include <QQuickWindow>
#include <gtest/gtest.h>

namespace {

struct MovingLayer : FlyingTextLayer {
    double now() const override { return 0; }
    bool isMoving() const override { return true; }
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

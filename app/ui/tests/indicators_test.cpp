#include "app/settings/loading_animation_provider.h"
#include "app/ui/indicators/morphing_shape.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

TEST(LoadingSpinner, TurnsOnlyWhileItIsSeenAndMotionIsWanted) {
    TestClient client;
    client.theme.setMotionReduced(true);
    const auto window = client.create("Window { visible: true; LoadingSpinner {} }");
    auto* shape = window->findChild<MorphingShape*>();
    ASSERT_TRUE(shape);
    const auto movesWithin = [&](int milliseconds) {
        const QVariant before = shape->property("progress");
        return waitUntil([&] { return shape->property("progress") != before; }, milliseconds);
    };
    const auto moves = [&] { return movesWithin(20000); };
    const auto rests = [&] { return !movesWithin(300); };
    EXPECT_TRUE(rests());
    EXPECT_EQ(shape->property("progress").toDouble(), 0);
    client.theme.setMotionReduced(false);
    EXPECT_TRUE(moves());
    shape->parentItem()->setVisible(false);
    EXPECT_TRUE(rests());
    shape->parentItem()->setVisible(true);
    EXPECT_TRUE(moves());
}

TEST(LoadingAnimationView, ShowsASpinnerForAnAnimationThatIsGone) {
    TestClient client;
    auto& animation = client.context.get<LoadingAnimationProvider>();
    const auto window = client.create("Window { visible: true; LoadingAnimationView {} }");
    const QQuickItem* spinner = window->findChild<MorphingShape*>()->parentItem();
    EXPECT_FALSE(waitUntil([&] { return spinner->isVisible(); }, 300));
    animation.setAssetPath("assets/loading_animations/Gone.json");
    EXPECT_TRUE(waitUntil([&] { return spinner->isVisible(); }));
}

} // namespace

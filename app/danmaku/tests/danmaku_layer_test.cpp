#include "app/danmaku/danmaku.h"
#include "app/danmaku/danmaku_layer.h"
#include "app/player/core/tests/test_media.h"
#include "app/player/page/tests/player_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct Look : DanmakuLayer {
    using DanmakuLayer::hasTexts;
    using DanmakuLayer::now;
    using DanmakuLayer::pace;
};

} // namespace

TEST(DanmakuLayer, LetsThoseOnTheirWayFlyOutWhenTheFilmEnds) {
    TestClient client{addDanmaku};
    const auto item =
        client.create("import Kivora.Danmaku\nDanmakuLayer { width: 800; height: 400; visible: false }");
    auto& layer = *qobject_cast<DanmakuLayer*>(item.get());
    layer.setComments({{.time = 19, .text = "再见"}, {.time = 22, .text = "太晚了"}});
    HeardPlayer heard(client.context);
    auto& player = heard.player;
    QObject::connect(&player, &PlayerParameters::playbackEnded, &layer, &DanmakuLayer::follow);
    player.videoUrl = testMediaFolder() + "/film.mp4";
    player.startPosition = 18500;
    player.start();
    ASSERT_TRUE(waitUntil([&] { return heard.handle && heard.handle->isPlaying(); }));
    layer.setProperty("player", QVariant::fromValue(heard.handle.data()));
    ASSERT_TRUE(waitUntil([&] { return heard.ends == 1; }));

    const auto now = [&] { return (layer.*&Look::now)(); };
    const auto hasTexts = [&] { return (layer.*&Look::hasTexts)(); };
    const double end = now();
    EXPECT_NEAR(end, 20, 0.5);
    EXPECT_EQ((layer.*&Look::pace)(), 1);
    client.clock.advance(5s);
    EXPECT_NEAR(now(), end + 5, 0.01);
    EXPECT_TRUE(hasTexts());
    client.clock.advance(10s);
    EXPECT_FALSE(hasTexts()) << "what was to come after the end";

    waitFor(heard.handle->seekTo(3s));
    layer.follow();
    EXPECT_NEAR(now(), 3, 0.5);
}

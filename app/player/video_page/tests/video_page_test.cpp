#include "app/player/video_page/inline_player_height.h"
#include "tests/support/test_client.h"

#include <QQuickItem>
#include <gtest/gtest.h>

TEST(InlinePlayerHeight, NeverCutsThePicture) {
    const struct {
        double width, height, player;
    } cases[] = {{600, 800, 337.5}, {400, 800, 304}, {400, 500, 225}, {500, 500, 281.25}};
    for (const auto& [width, height, player] : cases)
        EXPECT_DOUBLE_EQ(computeInlinePlayerHeight(width, height), player) << width << " x " << height;
}

TEST(PlayerAbovePage, ShowsTheWholePlayerInALowWindow) {
    TestClient client;
    const auto page = client.create(R"(
        import Kivora.VideoPage
        PlayerAbovePage {
            width: 740; height: 380
            property Item film: film
            stage: Item { id: film; anchors.fill: parent }
        })");
    const auto* film = page->property("film").value<QQuickItem*>();
    EXPECT_GT(film->height(), 200);
    EXPECT_LT(film->mapToScene({0, film->height()}).y(), 340) << "some of the text is there to scroll by";
}

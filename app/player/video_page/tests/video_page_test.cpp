#include "app/player/video_page/inline_player_height.h"

#include <gtest/gtest.h>

TEST(InlinePlayerHeight, NeverCutsThePicture) {
    const struct {
        double width, height, player;
    } cases[] = {{600, 800, 337.5}, {400, 800, 304}, {400, 500, 225}, {500, 500, 281.25}};
    for (const auto& [width, height, player] : cases)
        EXPECT_DOUBLE_EQ(computeInlinePlayerHeight(width, height), player) << width << " x " << height;
}

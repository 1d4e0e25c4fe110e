#include "app/player/video_page/inline_player_height.h"

#include <algorithm>

double computeInlinePlayerHeight(double width, double height) {
    const double picture = width * 9 / 16;
    return width >= 600 ? picture : std::max(picture, 0.38 * height);
}

#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "bilibili", .page = "BilibiliParsePage"},
        {.name = "bilibili-video",
         .page = "BilibiliParsePage",
         .arguments = {{"link", "https://www.bilibili.com/video/BV1Parts0003"}}},
        {.name = "bilibili-series",
         .page = "BilibiliParsePage",
         .arguments = {{"link", "https://www.bilibili.com/bangumi/play/ep1003"}}},
        {.name = "bilibili-search", .page = "BilibiliSearchPage"},
        {.name = "bilibili-login", .page = "BilibiliTvLoginDialog"},
        {.name = "live", .page = "LiveParsePage"},
        {.name = "live-usage", .page = "LiveUsageSheet"},
    };
});

} // namespace

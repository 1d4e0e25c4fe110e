/*
 * Gives ScreensOfFeature the configuration shots. The film's entry is a map within the arguments,
 * and isNew is false so that the sheet treats it as existing.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "admin-configuration", .page = "AdminAppConfigPage"},
        {.name = "admin-configuration-refused", .page = "AdminAppConfigPage", .user = "xiaoyu"},
        {.name = "admin-configuration-film",
         .page = "StarterEntrySheet",
         .arguments = {{"entry", QVariantMap{{"name", "湖上的夜晚"}, {"url", demoMedia("lake.mp4")}}},
                       {"isNew", false}}},
    };
});

} // namespace

/*
 * Gives ScreensOfFeature the one shot of the admin console.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "admin-console", .page = "AdminConsolePage"},
    };
});

} // namespace

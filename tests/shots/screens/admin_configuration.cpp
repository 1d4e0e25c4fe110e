#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "admin-configuration", .page = "AdminAppConfigPage"},
    };
});

} // namespace

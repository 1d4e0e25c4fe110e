/*
 * Gives ScreensOfFeature the shots of the statistics pages; the registrations are opened a second
 * time as another user.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "admin-visits", .page = "VisitStatsPage"},
        {.name = "admin-observability", .page = "ObservabilityDashboardPage"},
        {.name = "admin-registrations", .page = "RegistrationStatsPage"},
        {.name = "admin-refused", .page = "RegistrationStatsPage", .user = "xiaoyu"},
    };
});

} // namespace

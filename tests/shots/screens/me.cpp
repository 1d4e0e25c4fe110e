/*
 * Registers the check-in, invitation and annual report pages, which need neither arguments nor a
 * preparation.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {{.name = "check-in", .page = "CheckInPage"},
            {.name = "invite", .page = "InvitePage"},
            {.name = "annual-report", .page = "AnnualReportPage"}};
});

} // namespace

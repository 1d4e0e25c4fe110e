/*
 * Registers three shots of the screening administration: the list page by itself, and the editor
 * dialog once with an empty screening map and once with a filled one.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // Runs past midnight: 22:00 plus 130 minutes is 00:10 on the next day, so the end carries a
    // later date than the start.
    const QVariantMap late{{"id", 2},
                           {"title", "城市夜行"},
                           {"description", "从黄昏走到天亮的一座城市。"},
                           {"source_room_code", "520520"},
                           {"open_at", "2027-01-01T21:45:00"},
                           {"start_at", "2027-01-01T22:00:00"},
                           {"end_at", "2027-01-02T00:10:00"},
                           {"daily_repeat", false}};
    return {
        {.name = "admin-screenings", .page = "AdminScreeningsPage"},
        {.name = "admin-screening-new",
         .page = "ScreeningEditorDialog",
         .arguments = {{"screening", QVariantMap()}}},
        {.name = "admin-screening-edit", .page = "ScreeningEditorDialog", .arguments = {{"screening", late}}},
    };
});

} // namespace

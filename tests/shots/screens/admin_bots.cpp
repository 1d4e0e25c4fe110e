/*
 * Gives ScreensOfFeature the shots of the bot list and its account sheet.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "admin-bots", .page = "BotAdminPage"},
        {.name = "admin-bots-new", .page = "BotAccountSheet"},
    };
});

} // namespace

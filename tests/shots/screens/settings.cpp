/*
 * Lists the pictures of the settings and the pages around them. Each is opened by its page name
 * alone, with no arguments or preparation, so what it shows comes from the client's own state.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "settings", .page = "SettingsPage"},
        {.name = "title-style", .page = "HomeTitleStyleSheet"},
        {.name = "theme", .page = "ThemeSettingsPage"},
        {.name = "language", .page = "LanguageSettingsPage"},
        {.name = "about", .page = "AboutPage"},
        {.name = "contact", .page = "ContactSheet"},
        {.name = "crash-log", .page = "CrashLogPage"},
        {.name = "loading-animation", .page = "LoadingAnimationSettingsPage"},
        {.name = "player-settings", .page = "PlayerSettingsPage"},
        {.name = "starter-guide", .page = "StarterGuidePage"},
    };
});

} // namespace

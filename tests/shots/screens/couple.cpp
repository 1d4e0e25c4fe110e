/*
 * Registers shots of the couple pages, their dialogs and the rankings. There is no preparation
 * here: what differs between shots comes from the user who is signed in or from the arguments.
 */
#include "tests/shots/shots.h"

namespace {

// CoupleSpacePage appears three times with the same empty arguments, and only the user tells the
// states apart. SharedTicketsPage serves two shots as well, with listsMovies choosing between
// them. The demo picture handed to AddMomentSheet is a macro that must be defined for this code to
// build.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "couple-space", .page = "CoupleSpacePage"},
        {.name = "couple-asked", .page = "CoupleSpacePage", .user = "moon"},
        {.name = "couple-separated", .page = "CoupleSpacePage", .user = "ahang"},
        {.name = "couple-request", .page = "CoupleRequestDialog"},
        {.name = "couple-restore", .page = "CoupleRequestDialog", .arguments = {{"isRestoring", true}}},
        {.name = "couple-settings", .page = "CoupleSettingsSheet", .arguments = {{"isRanked", true}}},
        {.name = "couple-nickname", .page = "EditNicknameDialog", .arguments = {{"nickname", "小雨"}}},
        {.name = "couple-moments", .page = "CoupleMomentsPage"},
        {.name = "couple-new-moment", .page = "AddMomentSheet", .arguments = {{"file", KIVORA_DEMO_PICTURE}}},
        {.name = "couple-movies", .page = "SharedTicketsPage", .arguments = {{"listsMovies", true}}},
        {.name = "couple-favorites", .page = "SharedTicketsPage", .arguments = {{"listsMovies", false}}},
        {.name = "couple-ranking", .page = "CoupleRankingPanel"},
        {.name = "couple-ranking-prompt", .page = "RankingVisibilityPrompt"},
        {.name = "check-in-ranking", .page = "CheckInRankingPage"},
    };
});

} // namespace

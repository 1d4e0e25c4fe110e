/*
 * Registers shots of profiles, the follow lists, the user ranking and the dialogs for photos and
 * reports. UserProfilePage is shown for several users, told apart by userId alone, while the edit
 * page gets a whole profile as its argument.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // Signature and tags lie one level down, inside config, whereas the user name stands at the
    // top.
    const QVariantMap profile{{"username", "demo"},
                              {"config", QVariantMap{{"signature", "周五晚上八点，老地方见。"},
                                                     {"tags", QStringList{"老电影", "纪录片", "爆米花"}}}}};
    // The ids refer to users of the demo's service. 9999 is meant to match none of them, which
    // gives the picture of a missing profile. The follow list takes its kind as a string, here the
    // followers of user 1.
    return {{.name = "profile-own", .page = "UserProfilePage", .arguments = {{"userId", 1}}},
            {.name = "profile-friend", .page = "UserProfilePage", .arguments = {{"userId", 2}}},
            {.name = "profile-plain", .page = "UserProfilePage", .arguments = {{"userId", 3}}},
            {.name = "profile-tags", .page = "UserProfilePage", .arguments = {{"userId", 5}}},
            {.name = "profile-missing", .page = "UserProfilePage", .arguments = {{"userId", 9999}}},
            {.name = "profile-edit", .page = "ProfileEditPage", .arguments = {{"profile", profile}}},
            {.name = "photo-source", .page = "PhotoSourceDialog"},
            {.name = "take-photo", .page = "TakePhotoDialog", .arguments = {{"file", ""}}},
            {.name = "report-user", .page = "ReportUserDialog"},
            {.name = "followers",
             .page = "FollowListPage",
             .arguments = {{"userId", 1}, {"username", "demo"}, {"kind", "followers"}}},
            {.name = "blacklist", .page = "BlacklistPage"},
            {.name = "discover-users", .page = "DiscoverUsersPage"},
            {.name = "user-ranking", .page = "UserLeaderboardPage"}};
});

} // namespace

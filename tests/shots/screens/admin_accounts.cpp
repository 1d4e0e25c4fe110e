/*
 * Gives ScreensOfFeature the shots for managing users, device bans and titles. Sheets about one
 * user get the id and name as arguments, so they open without a choice in a list.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // The "refused" shots open the same page as another user, for whom signIn() changes the
    // session.
    return {
        {.name = "admin-users", .page = "AdminUsersPage"},
        {.name = "admin-users-refused", .page = "AdminUsersPage", .user = "xiaoyu"},
        {.name = "admin-user", .page = "AdminUserSheet", .arguments = {{"userId", 1}, {"username", "demo"}}},
        {.name = "admin-user-edit",
         .page = "EditUserSheet",
         .arguments = {{"userId", 2}, {"username", "xiaoyu"}, {"email", "xiaoyu@example.com"}}},
        {.name = "admin-user-disable",
         .page = "DisableUserDialog",
         .arguments = {{"userId", 2}, {"username", "xiaoyu"}}},
        {.name = "device-bans", .page = "DeviceBansAdminPage"},
        {.name = "device-ban", .page = "BanDeviceSheet"},
        {.name = "title-admin", .page = "TitleAdminPage"},
        {.name = "title-admin-refused", .page = "TitleAdminPage", .user = "xiaoyu"},
    };
});

} // namespace

/*
 * Gives ScreensOfFeature the shots of the released versions and the dialogs to publish and edit
 * one.
 */
#include "tests/shots/shots.h"

#include "app/admin/releases/app_version.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // Goes through readAppVersion() instead of setting fields, so the dialog gets a record made by
    // the client's own reader. A key that the reader renames has to be renamed here too.
    const AppVersion version = readAppVersion({{"id", 1},
                                               {"version", "4.2.0"},
                                               {"system", "tv"},
                                               {"download_url", "https://example.com/kivora/tv"},
                                               {"description", "- 语音聊天\n- 断线以后自己接上"},
                                               {"is_force_update", true},
                                               {"min_version", "4.0.0"}});
    return {
        {.name = "admin-versions", .page = "AdminAppVersionsPage"},
        {.name = "admin-version-publish", .page = "AppVersionPublishDialog"},
        {.name = "admin-version-edit",
         .page = "AppVersionEditDialog",
         .arguments = {{"version", QVariant::fromValue(version)}}},
    };
});

} // namespace

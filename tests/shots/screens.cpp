/*
 * Lists screens as plain data: a name for the picture, the page to open with its arguments, and
 * whether somebody has to be signed in. The update sheet gets an invented release, with notes in
 * Markdown that try headings, lists and bold text.
 */
#include "tests/shots/screens.h"

namespace {

const QVariantMap newVersion{
    {"version", "4.4.0"},
    {"downloadUrl", "https://downloads.kivora.example/kivora-4.4.0.exe"},
    {"notes", "### 一起看更顺畅\n- 房间里的进度**更快对齐**\n- 弹幕可以按颜色筛选\n\n### 修复\n"
              "- 切换剧集后字幕不再丢失\n- 窗口最小化时不再占用显卡"},
    {"isForced", false}};

} // namespace

const std::vector<Screen>& screens() {
    // Built on the first call and kept, so references to it stay valid. It copies newVersion,
    // which therefore has to be set up before that call.
    static const std::vector<Screen> all{
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "home"},
        {.name = "change-email", .page = "ChangeEmailPage", .arguments = {{"email", "demo@kivora.local"}}},
        {.name = "update", .page = "UpdateSheet", .arguments = newVersion},
        {.name = "loading-animation", .page = "LoadingAnimationSettingsPage"},
        {.name = "starter-guide", .page = "StarterGuidePage"},
    };
    return all;
}
